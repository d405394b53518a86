import type { Engine } from "@/runtime/engine/engine";
import { loadImage } from "./canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "./canvasTexture";
import { isOpen } from "./sceneEnd";

export interface BoardPicture {
  /** The name of its texture. */
  key: string;
  address: string;
  /** In board units. */
  width: number;
  height: number;
  /** It has nothing fine: one pixel for a unit will do. */
  isSoft?: boolean;
  /** Draws it when the file does not come in time: pieces must be told apart without a network too. */
  paint(context: CanvasRenderingContext2D): void;
}

/** A drawn piece gives way to its file for so long: one of them alone among pictures looks broken. */
const LATE_FILE_MS = 120_000;

/**
 * Makes textures of picture files, for pieces and whatever else a board cannot be played without. The
 * board itself is there from the start, and takes states once they have come; false when it was
 * closed before that:
 *
 *     private hasPieces = false;
 *     protected canRender() { return this.hasPieces; }
 *     protected async onBoardReady() {
 *       if (!(await loadPictures(this, PIECES))) return;
 *       this.hasPieces = true;
 *       this.flushBufferedState();
 *     }
 */
export async function loadPictures(
  scene: Engine.Scene,
  pictures: readonly BoardPicture[],
): Promise<boolean> {
  const missing = pictures.filter(({ key }) => !scene.textures.exists(key));
  await Promise.all(missing.map((picture) => loadPicture(scene, picture)));
  return isOpen(scene);
}

async function loadPicture(
  scene: Engine.Scene,
  { key, address, width, height, paint }: BoardPicture,
): Promise<void> {
  const copy = (image: HTMLImageElement) => (context: CanvasRenderingContext2D) => {
    context.imageSmoothingQuality = "high";
    context.drawImage(image, 0, 0, width, height);
  };
  const image = await loadImage(address);
  if (!isOpen(scene)) return;
  ensureCanvasTexture(scene, key, width, height, { paint: image ? copy(image) : paint });
  if (image) return;
  void loadImage(address, LATE_FILE_MS).then((late) => {
    if (late && isOpen(scene)) repaintCanvasTexture(scene, key, copy(late));
  });
}
