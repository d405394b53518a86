import type { Engine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { loadImage } from "./canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "./canvasTexture";
import type { BoardPicture } from "./pictures";
import { isOpen } from "./sceneEnd";

const AT_ONCE = 3;
/** On the slowest line a file may still come after this, but nobody waits to be told. */
const PATIENCE_MS = 60_000;

/** Makes the texture of each of these pictures, as it is drawn until its file comes. */
export function drawPictures(scene: Engine.Scene, pictures: readonly BoardPicture[]): void {
  for (const { key, width, height, paint, isSoft: soft } of pictures) {
    ensureCanvasTexture(scene, key, width, height, { paint, soft });
  }
}

/**
 * For games that one can play at once: their pictures are drawn, and each gives way to its file, in this
 * order. Answers how many never came.
 */
export async function showFilesLater(
  scene: Engine.Scene,
  pictures: readonly BoardPicture[],
): Promise<number> {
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
