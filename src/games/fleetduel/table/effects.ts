import type { Engine } from "@/runtime/engine/engine";
import type { Point } from "@/runtime/grid/gridLayout";
import { burst } from "@/runtime/scene/burst";
import { type MotionOptions, tweenTo, wait } from "@/runtime/scene/motion";
import type { FleetShip } from "../board";
import { cellPoint, shipBox, shipCentre } from "./layout";

/** Where effects are drawn. The layer is cleared when the board shows the other sea. */
export interface Stage {
  scene: Engine.Scene;
  layer: Engine.GameObjects.Container;
  depth: number;
}

type Image = Engine.GameObjects.Image;
type Look = Partial<Pick<Image, "x" | "y" | "alpha" | "scale" | "rotation">>;

const WATER = 0xd6efff;
const FIRE = 0xff8a3d;
const FLASH = 0xfff0c0;
const SMOKE = 0x3a4252;

const RING = {
  hit: { color: FIRE, grows: 1.9, ms: 520 },
  miss: { color: WATER, grows: 1.4, ms: 480 },
};
/** The fire spreads from the hit cell to both ends. Then the ship sinks. */
const SINKING = { stepMs: 90, ms: 560 };
const OUTLINE_MS = 900;

/** Animates a temporary image, then removes it. */
async function playOnce(
  { scene, layer }: Stage,
  texture: string,
  tint: number,
  from: Look,
  to: Look,
  motion: MotionOptions,
): Promise<void> {
  if (motion.delay && !(await wait(scene, motion.delay))) return;
  if (!layer.scene) return;
  const image = scene.add.image(0, 0, texture).setTint(tint);
  layer.add(Object.assign(image, from));
  if (await tweenTo(scene, image, to, { ...motion, delay: 0 })) image.destroy();
}

export function splash(stage: Stage, at: Point, isHit: boolean): void {
  const { color, grows, ms } = RING[isHit ? "hit" : "miss"];
  const { scene, depth } = stage;
  const ease = "Sine.easeOut";
  playOnce(
    stage,
    "fd-ring",
    color,
    { ...at, scale: 0.25 },
    { scale: grows, alpha: 0 },
    { ms, ease },
  );
  if (!isHit) {
    const wide = { scale: 0.75 * grows, alpha: 0 };
    playOnce(stage, "fd-ring", WATER, { ...at, scale: 0.1 }, wide, { ms, ease, delay: 140 });
    const drops = { colors: [WATER, 0x9fd0ee], count: 14, reach: 42, size: 11, fall: 16 };
    burst(scene, at, { ...drops, depth, ms: 480 });
    return;
  }
  const flash = { ms: 360, ease: "Sine.easeIn" };
  playOnce(stage, "fd-smoke", FLASH, { ...at, scale: 1.9 }, { scale: 0.5, alpha: 0 }, flash);
  const sparks = { colors: [0xffe08a, 0xffd46a, FIRE], count: 20, reach: 62, size: 13 };
  burst(scene, at, { ...sparks, depth, ms: 560 });
  for (const [index, side] of [-11, 9, -2].entries()) {
    const from = { x: at.x + side, y: at.y - 4, scale: 0.4, alpha: 0.85 };
    const to = { x: at.x + 2 * side, y: at.y - 46 - 8 * index, scale: 1.15, alpha: 0 };
    playOnce(stage, "fd-smoke", SMOKE, from, to, { ms: 900, ease, delay: 80 + 90 * index });
  }
}

/** The time until a ship has sunk. `struck` is the index of the hit cell. */
export function sinkingMs(length: number, struck: number): number {
  return Math.max(struck, length - 1 - struck) * SINKING.stepMs + SINKING.ms;
}

/** The hull burns from the hit cell on, and sinks. The wreck below it stays visible. */
export function sink(stage: Stage, ship: FleetShip, struck: number, isStill: boolean): void {
  const { scene, layer } = stage;
  const { x, y, width, height } = shipBox(ship);
  const rim = scene.add.graphics().lineStyle(3, 0xf5d794);
  layer.add(rim.strokeRoundedRect(x + 2, y + 2, width - 4, height - 4, 12));
  const allMs = sinkingMs(ship.len, struck);
  // With reduced motion, only the outline is shown.
  wait(scene, isStill ? OUTLINE_MS : allMs).then((isOpen) => {
    if (isOpen) rim.destroy();
  });
  if (isStill) return;
  scene.cameras.main.shake(240, 0.006);
  const hull = scene.add.image(0, 0, hullTexture(ship.len));
  layer.add(placeHull(hull, ship));
  const down = { y: hull.y + 5, scaleX: 0.9, scaleY: 0.9, alpha: 0 };
  const goesDown = { ms: SINKING.ms, delay: allMs - SINKING.ms, ease: "Sine.easeIn" };
  tweenTo(scene, hull, down, goesDown).then((sunk) => {
    if (sunk) hull.destroy();
  });
  for (const [index, cell] of ship.cells.entries()) {
    const at = cellPoint(cell);
    const delay = Math.abs(index - struck) * SINKING.stepMs;
    const glow = { ...at, scale: 0.4, alpha: 0.95 };
    playOnce(stage, "fd-smoke", FIRE, glow, { scale: 1.3, alpha: 0 }, { ms: 380, delay });
    const bubble = { x: at.x - 8 + 16 * (index % 2), y: at.y + 8, scale: 0.12, alpha: 0.8 };
    const risen = { y: at.y - 20, scale: 0.22, alpha: 0 };
    playOnce(stage, "fd-ring", WATER, bubble, risen, { ms: SINKING.ms, delay: goesDown.delay });
  }
}

export function sweep(stage: Stage, middle: Point): void {
  for (const delay of [0, 220]) {
    const from = { ...middle, scale: 0.6, alpha: 0.8 };
    playOnce(stage, "fd-ring", 0xf5d794, from, { scale: 6.4, alpha: 0 }, { ms: 720, delay });
  }
}

export const hullTexture = (length: number) => `fd-hull-${length}`;

/** In the picture the bow is on the left. For vertical ships it is at the top. */
export function placeHull(hull: Image, ship: FleetShip): Image {
  const { x, y } = shipCentre(ship);
  return hull.setPosition(x, y).setAngle(ship.dir === "v" ? 90 : 0);
}
