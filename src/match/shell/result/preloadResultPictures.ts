import { artworkTable } from "@/ui/artwork/artworkTable";

const PICTURES = ["resultWin", "resultRetry", "resultDraw"] as const;

/** Kept, so that the browser has them at hand even when the network has gone by then. */
let fetched: HTMLImageElement[] = [];

/** Fetches the pictures of the result while the game is still on. */
export function preloadResultPictures(): void {
  if (fetched.length > 0) return;
  fetched = PICTURES.map((name) => {
    const picture = new Image();
    if (artworkTable[name]) picture.src = artworkTable[name];
    return picture;
  });
}
