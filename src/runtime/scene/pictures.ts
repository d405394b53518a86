import type { Engine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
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
const LATE_FILE_MS = 60_000;
const AT_ONCE = 3;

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

async function loadPicture(scene: Engine.Scene, picture: BoardPicture): Promise<void> {
  const { key, address, width, height, paint } = picture;
  const image = await loadImage(address);
  if (!isOpen(scene)) return;
  ensureCanvasTexture(scene, key, width, height, {
    paint: image ? fileDrawing(picture, image) : paint,
  });
  if (!image) void showFile(scene, picture);
}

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
      const isShown = await showFile(scene, next);
      if (!isOpen(scene)) return;
      if (!isShown) missing += 1;
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, showInTurn));
  return missing;
}

/**
 * Replaces the drawing when the file has loaded. Resolves to false if the file failed or the board
 * was closed.
 */
async function showFile(scene: Engine.Scene, picture: BoardPicture): Promise<boolean> {
  const image = await loadImage(picture.address, LATE_FILE_MS);
  if (!image || !isOpen(scene)) return false;
  repaintCanvasTexture(scene, picture.key, fileDrawing(picture, image));
  wakeBoard(scene.game);
  return true;
}

function fileDrawing({ width, height }: BoardPicture, image: HTMLImageElement) {
  return (context: CanvasRenderingContext2D) => {
    context.imageSmoothingQuality = "high";
    context.drawImage(image, 0, 0, width, height);
  };
}
