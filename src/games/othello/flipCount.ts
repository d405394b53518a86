/*
 * Shows a short text over the board that pops in, holds, then rises and fades. Players who want no
 * motion get the same text standing still for a fixed time. The returned promise settles when the
 * display is over, so a caller can wait for it.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { isStill, tweenTo, wait } from "@/runtime/scene/motion";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";

/**
 * The label grows from 0.6 to full size, and `Back.easeOut` overshoots a little before it settles.
 * After the delay, the whole show takes 140 + 380 + 520 = 1040 ms.
 */
const POP = { scale: 0.6, ms: 140, ease: "Back.easeOut" };
const RISE = { by: 24, ms: 520, ease: "Sine.easeIn" };
const HOLD_MS = 380;
/** For players who want no motion. */
const STILL_MS = 1100;

/** Tells how many discs a placement has turned, as the farthest one turns over. */
export async function showFlipCount(
  scene: Engine.Scene,
  { x, y }: { x: number; y: number },
  { text, delay, depth }: { text: string; delay: number; depth: number },
): Promise<void> {
  const label = new GameEngine.GameObjects.Text(scene, x, y, text, {
    fontFamily: GAME_FONT_FAMILY,
    fontSize: "32px",
    fontStyle: "bold",
    color: GAME_COLORS.textHi,
    stroke: GAME_COLORS.frameShadow,
    strokeThickness: 6,
  });
  scene.add.existing(label.setOrigin(0.5).setDepth(depth));
  // The still branch ignores `delay` and shows the label at once. The label is destroyed only if
  // the chosen branch ran to its end.
  if (await (isStill(scene) ? wait(scene, STILL_MS) : popAndRise(scene, label, delay))) {
    label.destroy();
  }
}

async function popAndRise(
  scene: Engine.Scene,
  label: Engine.GameObjects.Text,
  delay: number,
): Promise<boolean> {
  // Hidden from the start, because the tween that reveals it first waits for `delay`.
  label.setAlpha(0).setScale(POP.scale);
  // The steps run in order, and a falsy result from one skips the rest and becomes the answer to
  // the caller.
  return (
    (await tweenTo(scene, label, { alpha: 1, scale: 1 }, { ...POP, delay })) &&
    (await wait(scene, HOLD_MS)) &&
    tweenTo(scene, label, { alpha: 0, y: label.y - RISE.by }, RISE)
  );
}
