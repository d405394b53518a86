/*
 * Draws the cue as two images of one painted texture, the wood and a black, faint copy as its
 * shadow. Both start hidden; showing the cue places, turns and reveals the pair together, and
 * hiding it leaves their last position and depth in place.
 */
import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { aimVector } from "../../rolling/aim";
import { type Place, unitVector } from "./units";

export interface CueStick {
  wood: Engine.GameObjects.Image;
  shadow: Engine.GameObjects.Image;
}

const LENGTH = 780;
const BUTT = 21;
const TIP = 8;
/**
 * The offset isn't rotated with the cue, so the shadow falls to the same side at every aim.
 */
const SHADOW = { x: 7, y: 11, alpha: 0.3 };

export function createCueStick(scene: Engine.Scene): CueStick {
  const key = ensureCanvasTexture(scene, "cue-stick", LENGTH, BUTT, {
    paint: paintStick,
    soft: true,
  });
  const part = () => scene.add.image(0, 0, key).setOrigin(0, 0.5).setVisible(false);
  // The shadow is created first, so that it lies under the wood when both have the same depth.
  return { shadow: part().setTint(0), wood: part() };
}

/**
 * Shows the cue behind a ball. `gap` is the distance from the ball's centre to the tip. A resting
 * cue has a `depth` below the balls, so that it doesn't hide them.
 */
export function showCue(
  { wood, shadow }: CueStick,
  [x, y]: Place,
  aim: number,
  gap: number,
  depth: number,
  alpha = 1,
) {
  const [dx, dy] = unitVector(aimVector(aim));
  const [tipX, tipY] = [x - dx * gap, y - dy * gap];
  // The texture has its tip at x 0, which is also the origin, so the cue must point against the
  // aim. With a direction of (1, 0) and a gap of 20, the tip is 20 left of the ball and the butt
  // further left.
  const turn = Math.atan2(-dy, -dx);
  // After each change of depth, the engine sorts all objects.
  if (wood.depth !== depth) for (const part of [shadow, wood]) part.setDepth(depth);
  wood.setPosition(tipX, tipY).setRotation(turn).setAlpha(alpha).setVisible(true);
  shadow
    .setPosition(tipX + SHADOW.x, tipY + SHADOW.y)
    .setRotation(turn)
    .setAlpha(alpha * SHADOW.alpha)
    .setVisible(true);
}

export function hideCue({ wood, shadow }: CueStick): void {
  wood.setVisible(false);
  shadow.setVisible(false);
}

function paintStick(context: CanvasRenderingContext2D): void {
  // Half the thickness at x, growing evenly from 4 at the tip to 10.5 at the butt, so neighbouring
  // pieces join without a step.
  const half = (x: number) => (TIP + ((BUTT - TIP) * x) / LENGTH) / 2;
  const middle = BUTT / 2;
  const piece = (from: number, to: number, light: string, base: string, deep: string) => {
    const tone = context.createLinearGradient(0, middle - half(to), 0, middle + half(to));
    tone.addColorStop(0, light);
    tone.addColorStop(0.45, base);
    tone.addColorStop(1, deep);
    context.fillStyle = tone;
    context.beginPath();
    context.moveTo(from, middle - half(from));
    context.lineTo(to, middle - half(to));
    context.lineTo(to, middle + half(to));
    context.lineTo(from, middle + half(from));
    context.fill();
  };
  piece(0, 5, "#8fd0f5", "#3f8fd0", "#23588a");
  piece(5, 20, "#fffaf0", "#efe4cd", "#b99a78");
  piece(20, 430, "#ffe6b8", "#e8bd7c", "#a8713d");
  piece(430, 446, "#fff0c4", "#d7b978", "#8d6d34");
  piece(446, 760, "#8a5233", "#4e2a1a", "#22100a");
  // Lies within the piece before it, so it must be painted after it.
  piece(560, 690, "#3a4150", "#1b202b", "#0a0d14");
  piece(760, LENGTH, "#47505f", "#20252f", "#0b0e14");
}
