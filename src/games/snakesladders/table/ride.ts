/*
 * Animates one move of a pawn and reports through a boolean whether the motion ran to its end. A
 * roll that overshoots just shakes the pawn. Otherwise the pawn hops from square to square up to
 * `landed`, and a ladder or snake then carries it on to `to`. The stages are awaited one after the
 * other, and a false from one of them ends the ride at once.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { BoardScene } from "@/runtime/scene/boardScene";
import { isMotionReduced, tweenTo } from "@/runtime/scene/motion";
import { walkPath } from "@/runtime/scene/walkPath";
import type { LastMove } from "../rules";
import { linkPath, type Point, squareCentre } from "./layout";

const STEP_MS = 78;
const RIDE = { segments: 12, least: 420, most: 620, base: 280, perUnit: 0.45 };
/** Factors on a step's duration: a snake slide starts slowly and speeds up. */
const SLIDE = { first: 1.6, less: 1.2 };
const SHAKE = { by: 11, ms: 90, times: 3 };
const VOLUMES = { step: 0.42, ride: 0.6 };

type Pawn = Engine.GameObjects.Image;

/**
 * Moves the pawn square by square, then along the ladder or snake. Resolves to false if
 * interrupted, like `tweenTo`.
 */
export async function rideMove(
  scene: BoardScene,
  pawn: Pawn,
  { from, landed, to, transition, overshoot }: LastMove,
  goal: Point,
): Promise<boolean> {
  if (overshoot) return shake(scene, pawn);
  const walk = Array.from({ length: landed - from }, (_, step) => squareCentre(from + step + 1));
  // Without a ladder or snake, the walk ends on `goal`, the pawn's own spot, instead of the
  // square's centre. From 4 to 7, the points are the centres of 5 and 6, then `goal`.
  if (!transition) walk[walk.length - 1] = goal;
  const onStep = () => scene.playSfx("sfx-step", VOLUMES.step);
  if (!(await walkPath(scene, pawn, walk, { ms: STEP_MS, hop: 1.08, onStep }))) return false;
  if (!transition) return true;

  scene.playSfx(`sfx-${transition}`, VOLUMES.ride);
  const path = linkPath(landed, to, transition, RIDE.segments).slice(1);
  path[path.length - 1] = goal;
  const total = rideMs(landed, to);
  const isSnake = transition === "snake";
  // For a snake, the weights fall evenly from 1.6 at step 0 to 0.4 at the last step. They average
  // 1, so the slide still takes `total` as a whole.
  const weight = (step: number) =>
    isSnake ? SLIDE.first - (SLIDE.less * step) / (path.length - 1) : 1;
  const ms = (step: number) => (total / path.length) * weight(step);
  if (!(await walkPath(scene, pawn, path, { ms, hop: isSnake ? 1 : 1.1 }))) return false;
  if (!isSnake) return true;
  return tweenTo(scene, pawn, { scaleX: 1.14, scaleY: 0.8 }, { ms: 70, yoyo: true });
}

function rideMs(landed: number, to: number): number {
  const [start, end] = [squareCentre(landed), squareCentre(to)];
  const distance = Math.hypot(end.x - start.x, end.y - start.y);
  // A distance of 200 gives 280 + 0.45 * 200 = 370, raised to 420; 600 gives 550; 1000 would give
  // 730, cut to 620.
  return Math.min(Math.max(RIDE.base + RIDE.perUnit * distance, RIDE.least), RIDE.most);
}

/** Shakes a pawn that can't move because the roll was too high. */
async function shake(scene: BoardScene, pawn: Pawn): Promise<boolean> {
  if (isMotionReduced(scene)) return true;
  // The target is fixed before the first shake, so repeated shakes can't drift to the right.
  const end = { x: pawn.x + SHAKE.by };
  for (let time = 0; time < SHAKE.times; time++) {
    if (!(await tweenTo(scene, pawn, end, { ms: SHAKE.ms, ease: "Sine.easeInOut", yoyo: true }))) {
      return false;
    }
  }
  return true;
}
