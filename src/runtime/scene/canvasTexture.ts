import type { Engine } from "@/runtime/engine/engine";
import { setFrameSize } from "@/runtime/engine/internals";
import { paintDensity } from "@/runtime/engine/screenDensity";

type Painter = (context: CanvasRenderingContext2D) => void;

interface TexturePainters {
  /** Paints first, on the texture's 2D context. */
  paint?: Painter;
  /** Draws over it with the engine's graphics. */
  draw?(graphics: Engine.GameObjects.Graphics): void;
  /** It has nothing fine: one pixel for a unit will do. */
  soft?: boolean;
}

/** Paints a texture of so many game units once a game, and answers its key. */
export function ensureCanvasTexture(
  scene: Engine.Scene,
  key: string,
  width: number,
  height: number,
  { paint, draw, soft = false }: TexturePainters,
): string {
  if (scene.textures.exists(key)) return key;
  const density = soft ? 1 : densityOf(scene);
  const canvas = document.createElement("canvas");
  canvas.width = Math.ceil(width * density);
  canvas.height = Math.ceil(height * density);
  if (paint) paintOn(canvas, density, paint);
  if (draw) {
    const graphics = scene.make.graphics({}, false);
    draw(graphics);
    // The engine's types name only the key of a texture here.
    graphics.setScale(density).generateTexture(canvas as never, canvas.width, canvas.height);
    graphics.destroy();
  }
  // Only now, and as a picture: the engine sends it to the graphics chip once, and keeps no copy.
  const texture = scene.textures.addImage(key, canvas as never);
  if (texture) setFrameSize(texture.get(), width, height);
  return key;
}

/** Paints such a texture anew: for a stroke that draws itself. */
export function repaintCanvasTexture(scene: Engine.Scene, key: string, paint: Painter): void {
  const [source] = scene.textures.get(key).source;
  const canvas = source!.image as HTMLCanvasElement;
  const density = Math.round(canvas.width / source!.texture.get().width);
  contextOf(canvas).clearRect(0, 0, canvas.width, canvas.height);
  paintOn(canvas, density, paint);
  source!.update();
}

function densityOf(scene: Engine.Scene): number {
  return "gl" in scene.game.renderer ? paintDensity() : 1;
}

function paintOn(canvas: HTMLCanvasElement, density: number, paint: Painter): void {
  const context = contextOf(canvas);
  context.save();
  context.scale(density, density);
  paint(context);
  context.restore();
}

/** Kept in the page's own memory, whatever becomes of the graphics chip's. */
function contextOf(canvas: HTMLCanvasElement): CanvasRenderingContext2D {
  return canvas.getContext("2d", { willReadFrequently: true })!;
}
