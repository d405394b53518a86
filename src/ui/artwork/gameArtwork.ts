import pictures from "virtual:pictures/games";

/** The pictures that every game has; a game's cards, lists, loading screen and table share them. */
export type GameArtworkKind = "banner" | "icon" | "loading" | "background";

/** The diagrams of a game's lesson, by the step that they belong to. */
export type GuidePictures = Readonly<Record<string, string>>;

/** Shows a game whose own pictures are not known. */
const STAND_IN = "chess";

/** The address of a game's picture. Catalogs name a game's set by a file, such as `chess.webp`. */
export function gameArtwork(fileName: string, kind?: GameArtworkKind): string;
export function gameArtwork(fileName: string, kind: "guide"): GuidePictures;
export function gameArtwork(fileName: string, kind: GameArtworkKind | "guide" = "banner") {
  const game = fileName.replace(/\.[^.]*$/, "");
  if (kind === "guide") return guidePictures(game);
  return pictures[`${game}/${kind}`] ?? pictures[`${STAND_IN}/${kind}`] ?? "";
}

function guidePictures(game: string): GuidePictures {
  const prefix = `${game}/guide/`;
  const own = Object.entries(pictures).filter(([name]) => name.startsWith(prefix));
  return Object.fromEntries(own.map(([name, address]) => [name.slice(prefix.length), address]));
}
