/** One module of the engine's sources. `engine.ts` casts each to its type from the package. */
declare module "phaser/src/*" {
  const part: never;
  export default part;
}
