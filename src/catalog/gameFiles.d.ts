/** File of a game's folder → the folders that have it. */
declare module "virtual:game-files" {
  const games: Readonly<
    Record<"package" | "rules" | "bot" | "solo" | "practice", readonly string[]>
  >;
  export default games;
}
