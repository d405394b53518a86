import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { isStill, tweenTo, wait } from "./motion";

export interface FloatTextOptions {
  depth: number;
  /** In board units. */
  size?: number;
  color?: string;
  /** Before it shows. */
  delay?: number;
  /** How long it stands before it fades, and how long for players who want no motion. */
  holdMs?: number;
  stillMs?: number;
}

const POP = { from: 0.6, ms: 140, ease: "Back.easeOut" };
const FADE = { rise: 24, ms: 260, ease: "Sine.easeIn" };

/**
 * Points or a count over the place where they were won: they pop up, stand, and rise away.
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
  const label = scene.add.text(x, y, text, {
    fontFamily: GAME_FONT_FAMILY,
    fontSize: `${size}px`,
    fontStyle: "bold",
    align: "center",
    color,
    stroke: GAME_COLORS.frameShadow,
    strokeThickness: size / 6,
    // The font leaves much room between two lines.
    lineSpacing: -size / 3,
  });
  label.setOrigin(0.5).setDepth(depth);
  if (await (isStill(scene) ? wait(scene, stillMs) : popAndRise(scene, label, delay, holdMs))) {
    label.destroy();
  }
}

async function popAndRise(
  scene: Engine.Scene,
  label: Engine.GameObjects.Text,
  delay: number,
  holdMs: number,
): Promise<boolean> {
  label.setScale(POP.from).setAlpha(0);
  return (
    (await tweenTo(scene, label, { alpha: 1, scale: 1 }, { ...POP, delay })) &&
    (await wait(scene, holdMs)) &&
    tweenTo(scene, label, { alpha: 0, y: label.y - FADE.rise }, FADE)
  );
}
