import type { Engine } from "@/runtime/engine/engine";
import { loadImage } from "./canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "./canvasTexture";
import { isOpen } from "./sceneEnd";

export interface BoardPicture {
  /** Key of the texture. */
  key: string;
  address: string;
  /** In board units. */
  width: number;
  height: number;
  /**
   * For pictures without fine details: one pixel per game unit is enough. `loadPictures` ignores
   * this.
   */
  isSoft?: boolean;
  /**
   * Paints a substitute if the file doesn't load in time. Pieces must be distinguishable offline
   * too.
   */
  paint(context: CanvasRenderingContext2D): void;
}

/**
 * How long a late file may still replace the substitute. A single painted piece among pictures
 * looks broken.
 */
const LATE_FILE_MS = 120_000;

/**
 * Loads pictures without which the board can't be played, such as pieces. The scene shows the empty
 * board at once and draws states when the pictures are there. Resolves to false if the board was
 * closed before:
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
