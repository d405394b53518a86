import type { Engine } from "@/runtime/engine/engine";
import type { BoardScene } from "@/runtime/scene/boardScene";
import { isMotionReduced, tweenTo, wait } from "@/runtime/scene/motion";
import type { Mill, Point } from "../board";
import { MAN_RADIUS, pointCenter } from "./layout";
import { AMBER } from "./marks";

type Image = Engine.GameObjects.Image;

/** The line starts when the man has arrived. */
const ARRIVAL_MS = 220;
const GROW_MS = 200;
const SWELL = { scale: 1.14, ms: 125 };
const FADE = { delay: 500, ms: 600, ease: "Sine.easeIn" };
/** How long the line is shown with reduced motion. */
const STILL_MS = 1150;
const VOLUME = 0.5;

interface Flash {
  mills: readonly Mill[];
  /** The point of the man that closed the mills: the lines grow from there. */
  origin: Point;
  menOn(points: readonly Point[]): Image[];
  depth: number;
}

/** Highlights the mills closed by one move. Resolves when the highlight has faded. */
export async function flashMills(
  scene: BoardScene,
  { mills, origin, menOn, depth }: Flash,
): Promise<void> {
  const layer = scene.add.graphics().setDepth(depth);
  const points = [...new Set(mills.flat())];
  const draw = (share: number) => {
    layer.clear();
    for (const [width, alpha] of [
      [14, 0.35],
      [5, 0.95],
    ] as const) {
      layer.lineStyle(width, AMBER, alpha);
      for (const mill of mills) drawFrom(layer, mill, origin, share);
    }
  };
  const light = () => {
    layer.fillStyle(AMBER, 0.5);
    for (const { x, y } of points.map(pointCenter)) layer.fillCircle(x, y, MAN_RADIUS + 7);
  };

  if (!(await wait(scene, ARRIVAL_MS))) return;
  scene.playSfx("sfx-mill", VOLUME);
  await tweenTo(scene, { share: 0 }, { share: 1 }, { ms: GROW_MS, ease: "Linear", onFrame: draw });
  if (!layer.active) return;
  light();
  if (isMotionReduced(scene)) await wait(scene, STILL_MS - ARRIVAL_MS);
  else {
    const { scale, ms } = SWELL;
    tweenTo(scene, menOn(points), { scale }, { ms, yoyo: true, ease: "Sine.easeOut" });
    await tweenTo(scene, layer, { alpha: 0 }, FADE);
  }
  layer.destroy();
}

/** Draws the part of a mill's line that is visible so far. */
function drawFrom(
  layer: Engine.GameObjects.Graphics,
  [first, , last]: Mill,
  origin: Point,
  share: number,
): void {
  const from = pointCenter(origin);
  for (const { x, y } of [first, last].map(pointCenter)) {
    layer.lineBetween(from.x, from.y, from.x + (x - from.x) * share, from.y + (y - from.y) * share);
  }
}
