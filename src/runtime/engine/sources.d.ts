/** One module of the engine's own sources. `engine.ts` gives each its type from the package. */
declare module "phaser/src/*" {
  const part: never;
  export default part;
}
