import type { Engine } from "@/runtime/engine/engine";
import { setFrameSize } from "@/runtime/engine/internals";
import { paintDensity } from "@/runtime/engine/screenDensity";

type Painter = (context: CanvasRenderingContext2D) => void;

interface TexturePainters {
  /** Called first, with the texture's 2D context. */
  paint?: Painter;
  /** Draws on top with the engine's graphics. */
  draw?(graphics: Engine.GameObjects.Graphics): void;
  /** For textures without fine details: one pixel per game unit is enough. */
  soft?: boolean;
}

/** Paints a texture once per game and returns its key. The size is in game units. */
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
    // The engine's types allow only a texture key here.
    graphics.setScale(density).generateTexture(canvas as never, canvas.width, canvas.height);
    graphics.destroy();
  }
  // Add the canvas only now, and as an image: the engine then uploads it to the GPU once and keeps
  // no copy.
  const texture = scene.textures.addImage(key, canvas as never);
  if (texture) setFrameSize(texture.get(), width, height);
  return key;
}

/** Repaints a texture of `ensureCanvasTexture`, for example when its picture has loaded. */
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

/** Keeps the canvas in main memory, so that a loss of the GPU's memory doesn't clear it. */
function contextOf(canvas: HTMLCanvasElement): CanvasRenderingContext2D {
  return canvas.getContext("2d", { willReadFrequently: true })!;
}
