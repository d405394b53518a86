/** For each file name, the ids of the games that have it. */
declare module "virtual:game-files" {
  const games: Readonly<
    Record<"package" | "rules" | "bot" | "solo" | "practice", readonly string[]>
  >;
  export default games;
}
