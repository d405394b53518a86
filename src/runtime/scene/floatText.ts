import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { ensureCanvasTexture } from "./canvasTexture";
import { isMotionReduced, ONE_FRAME_MS, tweenTo, wait } from "./motion";

export interface FloatTextOptions {
  depth: number;
  /** In board units. */
  size?: number;
  color?: string;
  /** Milliseconds until the text appears. */
  delay?: number;
  /** How long the text stays before it fades. `stillMs` applies with reduced motion. */
  holdMs?: number;
  stillMs?: number;
}

const POP = { from: 0.6, ms: 140, ease: "Back.easeOut" };
/** In font sizes. The font's own line height is much larger. */
const LINE_HEIGHT = 1.1;
const FADE = { rise: 24, ms: 260, ease: "Sine.easeIn" };

/**
 * Shows points or a count where they were won. The text pops up, stays a moment and rises away.
 *
 *     void floatText(this, cellCentre(GRID, spot), "+3", { depth: 20 });
 */
export async function floatText(
  scene: Engine.Scene,
  { x, y }: { x: number; y: number },
  text: string,
  options: FloatTextOptions,
): Promise<void> {
  const { depth, size = 32, color = GAME_COLORS.textHi } = options;
  const { delay = 0, holdMs = 380, stillMs = 900 } = options;
  // The move that won the points is shown first; with reduced motion it isn't animated.
  if (!(await wait(scene, (isMotionReduced(scene) ? 0 : delay) + ONE_FRAME_MS))) return;
  const label = scene.add.image(x, y, paintText(scene, text, size, color)).setDepth(depth);
  if (await (isMotionReduced(scene) ? wait(scene, stillMs) : popAndRise(scene, label, holdMs))) {
    label.destroy();
  }
}

/** Paints the text in advance, because the first text of a size takes longer than a frame. */
export function prepareFloatText(
  scene: Engine.Scene,
  text: string,
  { size = 32, color = GAME_COLORS.textHi }: Pick<FloatTextOptions, "size" | "color">,
): void {
  // Text painted before the font has loaded would keep the fallback font.
  if (document.fonts?.status !== "loading") paintText(scene, text, size, color);
}

async function popAndRise(
  scene: Engine.Scene,
  label: Engine.GameObjects.Image,
  holdMs: number,
): Promise<boolean> {
  label.setScale(POP.from).setAlpha(0);
  return (
    (await tweenTo(scene, label, { alpha: 1, scale: 1 }, POP)) &&
    (await wait(scene, holdMs)) &&
    tweenTo(scene, label, { alpha: 0, y: label.y - FADE.rise }, FADE)
  );
}

/**
 * Paints each text once per game, because the same points are won repeatedly. The engine's own text
 * objects take ten times as long.
 */
export function paintText(scene: Engine.Scene, text: string, size: number, color: string): string {
  const key = `float-text/${size}/${color}/${text}`;
  if (scene.textures.exists(key)) return key;
  const lines = text.split("\n");
  const [lineHeight, margin] = [size * LINE_HEIGHT, size / 6];
  const font = `bold ${size}px ${GAME_FONT_FAMILY}`;
  const width = Math.ceil(widthOf(lines, font) + 2 * margin);
  const height = Math.ceil(lines.length * lineHeight + 2 * margin);
  return ensureCanvasTexture(scene, key, width, height, {
    paint(context) {
      Object.assign(context, {
        font,
        textAlign: "center",
        textBaseline: "middle",
        lineJoin: "round",
        lineWidth: size / 6,
        strokeStyle: GAME_COLORS.frameShadow,
        fillStyle: color,
      });
      lines.forEach((line, index) => {
        const at = [width / 2, margin + (index + 0.5) * lineHeight] as const;
        context.strokeText(line, ...at);
        context.fillText(line, ...at);
      });
    },
  });
}

let measure: CanvasRenderingContext2D | null = null;

function widthOf(lines: readonly string[], font: string): number {
  measure ??= document.createElement("canvas").getContext("2d")!;
  measure.font = font;
  return Math.max(...lines.map((line) => measure!.measureText(line).width));
}
