import type { Engine } from "@/runtime/engine/engine";

interface TexturePainters {
  /** Paints first, on the texture's 2D context. */
  paint?(context: CanvasRenderingContext2D): void;
  /** Draws over it with the engine's graphics. */
  draw?(graphics: Engine.GameObjects.Graphics): void;
}

/** Paints a texture once a game, and answers its key. */
export function ensureCanvasTexture(
  scene: Engine.Scene,
  key: string,
  width: number,
  height: number,
  { paint, draw }: TexturePainters,
): string {
  if (scene.textures.exists(key)) return key;
  const texture = scene.textures.createCanvas(key, width, height);
  if (!texture) return key;
  const canvas = texture.getSourceImage();
  const context = canvas instanceof HTMLCanvasElement ? canvas.getContext("2d") : null;
  if (paint && context) paint(context);
  if (draw) {
    const graphics = scene.make.graphics({}, false);
    draw(graphics);
    graphics.generateTexture(key, width, height);
    graphics.destroy();
  }
  texture.refresh();
  return key;
}
