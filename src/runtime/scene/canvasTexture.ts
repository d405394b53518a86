import type { Engine } from "@/runtime/engine/engine";
import { paintDensity } from "@/runtime/engine/screenDensity";

type Painter = (context: CanvasRenderingContext2D) => void;

interface TexturePainters {
  /** Paints first, on the texture's 2D context. */
  paint?: Painter;
  /** Draws over it with the engine's graphics. */
  draw?(graphics: Engine.GameObjects.Graphics): void;
}

/** Paints a texture of so many game units once a game, and answers its key. */
export function ensureCanvasTexture(
  scene: Engine.Scene,
  key: string,
  width: number,
  height: number,
  { paint, draw }: TexturePainters,
): string {
  if (scene.textures.exists(key)) return key;
  const density = densityOf(scene);
  const [pixelWidth, pixelHeight] = [Math.ceil(width * density), Math.ceil(height * density)];
  const texture = scene.textures.createCanvas(key, pixelWidth, pixelHeight);
  if (!texture) return key;
  if (paint) paintOn(texture, density, paint);
  if (draw) {
    const graphics = scene.make.graphics({}, false);
    draw(graphics);
    graphics.setScale(density).generateTexture(key, pixelWidth, pixelHeight);
    graphics.destroy();
  }
  texture.refresh();
  showAs(texture.get(), width, height);
  return key;
}

/** Paints such a texture anew: for a stroke that draws itself. */
export function repaintCanvasTexture(scene: Engine.Scene, key: string, paint: Painter): void {
  const texture = scene.textures.get(key) as Engine.Textures.CanvasTexture;
  texture.clear(undefined, undefined, undefined, undefined, false);
  paintOn(texture, densityOf(scene), paint);
  texture.refresh();
}

function densityOf(scene: Engine.Scene): number {
  return "gl" in scene.game.renderer ? paintDensity() : 1;
}

function paintOn({ context }: Engine.Textures.CanvasTexture, density: number, paint: Painter) {
  context.save();
  context.scale(density, density);
  paint(context);
  context.restore();
}

/** Tells the engine the size in game units, although the texture has more pixels than that. */
function showAs(frame: Engine.Textures.Frame, width: number, height: number): void {
  Object.assign(frame, { width, height, cutWidth: width, cutHeight: height });
  frame.halfWidth = Math.floor(width / 2);
  frame.halfHeight = Math.floor(height / 2);
  const { sourceSize } = (frame as unknown as { data: { sourceSize: { w: number; h: number } } })
    .data;
  sourceSize.w = width;
  sourceSize.h = height;
}
