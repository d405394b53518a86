import { artworkTable } from "@/ui/artwork/artworkTable";

const PICTURES = ["resultWin", "resultRetry", "resultDraw"] as const;

/** Keeps the images in memory, so that they can be shown offline. */
let fetched: HTMLImageElement[] = [];

export function preloadResultPictures(): void {
  if (fetched.length > 0) return;
  fetched = PICTURES.map((name) => {
    const picture = new Image();
    if (artworkTable[name]) picture.src = artworkTable[name];
    return picture;
  });
}
