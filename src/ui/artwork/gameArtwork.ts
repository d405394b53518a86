import pictures from "virtual:pictures/games";
import { translation } from "@/i18n/translation";
import { inDigitsOf } from "./inDigitsOf";

/** The pictures that every game has. */
export type GameArtworkKind = "banner" | "icon" | "loading" | "background";

/** Diagrams of a game's lesson, keyed by step. */
export type GuidePictures = Readonly<Record<string, string>>;

/** Used for games without pictures. */
const STAND_IN = "chess";

/**
 * Returns a picture's URL. The catalog names a game's set of pictures by a file, such as
 * `chess.webp`.
 */
export function gameArtwork(fileName: string, kind?: GameArtworkKind): string;
export function gameArtwork(fileName: string, kind: "guide"): GuidePictures;
export function gameArtwork(fileName: string, kind: GameArtworkKind | "guide" = "banner") {
  const game = fileName.replace(/\.[^.]*$/, "");
  if (kind === "guide") return guidePictures(game);
  return inDigitsOfScreen(pictures[`${game}/${kind}`] ?? pictures[`${STAND_IN}/${kind}`] ?? "");
}

function guidePictures(game: string): GuidePictures {
  const prefix = `${game}/guide/`;
  const own = Object.entries(pictures).filter(([name]) => name.startsWith(prefix));
  return Object.fromEntries(
    own.map(([name, address]) => [name.slice(prefix.length), inDigitsOfScreen(address)]),
  );
}

const inDigitsOfScreen = (address: string) => inDigitsOf(translation.get().language, address);
