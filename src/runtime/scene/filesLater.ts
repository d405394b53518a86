import type { Engine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { loadImage } from "./canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "./canvasTexture";
import type { BoardPicture } from "./pictures";
import { isOpen } from "./sceneEnd";

const AT_ONCE = 3;
/** Files that take longer aren't shown any more. */
const PATIENCE_MS = 60_000;

/** Creates the textures with the drawings that are shown until the files have loaded. */
export function drawPictures(scene: Engine.Scene, pictures: readonly BoardPicture[]): void {
  for (const { key, width, height, paint, isSoft: soft } of pictures) {
    ensureCanvasTexture(scene, key, width, height, { paint, soft });
  }
}

/**
 * For boards that can be played before their pictures have loaded. Shows the drawings first, and
 * replaces each one when its file arrives; the files load in the given order. Returns the number of
 * files that failed.
 */
export async function showFilesLater(
  scene: Engine.Scene,
  pictures: readonly BoardPicture[],
): Promise<number> {
  // The board may have been left while other files were loading.
  if (!isOpen(scene)) return 0;
  drawPictures(scene, pictures);
  const waiting = [...pictures];
  let missing = 0;
  async function showInTurn(): Promise<void> {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const image = await loadImage(next.address, PATIENCE_MS);
      if (!isOpen(scene)) return;
      if (image) showFile(scene, next, image);
      else missing += 1;
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, showInTurn));
  return missing;
}

function showFile(
  scene: Engine.Scene,
  { key, width, height }: BoardPicture,
  image: HTMLImageElement,
): void {
  repaintCanvasTexture(scene, key, (context) => {
    context.imageSmoothingQuality = "high";
    context.drawImage(image, 0, 0, width, height);
  });
  wakeBoard(scene.game);
}
