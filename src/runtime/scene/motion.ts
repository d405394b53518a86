import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { afterEachFrame, whenDropped } from "@/runtime/engine/internals";
import { isOpen } from "./sceneEnd";

/** The numbers of an object that can be animated: `x`, `y`, `alpha`, `scale`, `rotation` … */
export type Numbers<Target> = {
  [Name in keyof Target as Target[Name] extends number ? Name : never]?: number;
};

export interface MotionOptions {
  ms: number;
  /** Before it starts. */
  delay?: number;
  ease?: string | ((share: number) => number);
  /** Goes there and back again. */
  yoyo?: boolean;
  /** After each frame, with the share of the time that has passed, from 0 to 1. */
  onFrame?(share: number): void;
}

/** A frame loop that stands still, as in a hidden tab, must not hold up the game. */
const STALL_MS = 1000;

/** Motions and pauses that have not ended. */
const underWay = new WeakMap<Engine.Scene, Set<Promise<unknown>>>();

/**
 * Brings objects to new values, and always resolves: true when they are there, false when the motion
 * was killed or the scene closed, after which nothing of the scene may be touched. For players who
 * want no motion they are there at once. Two motions of one value would fight over it: end the first
 * with `this.tweens.killTweensOf(piece)`.
 *
 *     piece.setScale(0.3);
 *     if (!(await tweenTo(this, piece, { scale: 1 }, { ms: 240, ease: "Back.easeOut" }))) return;
 */
export function tweenTo<Target extends object>(
  scene: Engine.Scene,
  target: Target | readonly Target[],
  end: Numbers<Target>,
  { ms, delay = 0, ease = "Cubic.easeOut", yoyo = false, onFrame }: MotionOptions,
): Promise<boolean> {
  if (!isOpen(scene)) return Promise.resolve(false);
  const targets = [target].flat() as Target[];
  const finish = () => {
    if (!yoyo) for (const item of targets) Object.assign(item, end);
    onFrame?.(1);
  };
  if (isStill(scene)) {
    finish();
    return Promise.resolve(true);
  }
  const motion = new Promise<boolean>((resolve) => {
    const tween = scene.tweens.add({ targets, ...end, duration: ms, delay, ease, yoyo });
    const starts = yoyo && targets.map((item) => pick(item, end));
    const settle = (arrived: boolean) => {
      clearTimeout(stalled);
      resolve(arrived && !targets.some(isDestroyed));
    };
    const stalled = setTimeout(
      () => {
        if (starts)
          for (const [index, item] of targets.entries()) Object.assign(item, starts[index]);
        finish();
        settle(true);
        tween.destroy();
      },
      delay + ms * (yoyo ? 2 : 1) + STALL_MS,
    );
    tween.on("complete", () => settle(true));
    whenDropped(tween, () => settle(false));
    if (onFrame) afterEachFrame(tween, () => onFrame(tween.progress));
  });
  return noted(scene, motion);
}

export interface PulseOptions {
  /** One way. */
  ms?: number;
  /** How often it goes there and back before it rests. */
  beats?: number;
}

/**
 * Draws the eye to something that can be played: it goes to these values and back a few times, then
 * rests as it was, because a board that never rests drains the phone. Answers how to stop it early.
 *
 *     const stop = pulse(this, ring, { alpha: 0.35 });
 */
export function pulse<Target extends object>(
  scene: Engine.Scene,
  target: Target,
  to: Numbers<Target>,
  { ms = 600, beats = 3 }: PulseOptions = {},
): () => void {
  if (!isOpen(scene) || isStill(scene)) return () => {};
  const rest = pick(target, to);
  const tween = scene.tweens.add({
    targets: target,
    ...to,
    duration: ms,
    ease: "Sine.easeInOut",
    yoyo: true,
    repeat: beats - 1,
  });
  return () => {
    if (tween.isDestroyed()) return;
    tween.destroy();
    if (!isDestroyed(target)) Object.assign(target, rest);
  };
}

/** A pause between two motions. Resolves as `tweenTo` does, but for everyone after the same time. */
export function wait(scene: Engine.Scene, ms: number): Promise<boolean> {
  if (ms <= 0 || !isOpen(scene)) return Promise.resolve(isOpen(scene));
  return noted(scene, new Promise((resolve) => setTimeout(() => resolve(isOpen(scene)), ms)));
}

/** Until nothing of the scene moves any more, sparks and points included; a pulse does not count. */
export async function stillness(scene: Engine.Scene): Promise<void> {
  const motions = underWay.get(scene);
  while (motions?.size) {
    await Promise.all(motions);
    // Whoever waited for one of them may begin the next.
    await new Promise((resolve) => setTimeout(resolve));
  }
}

function noted<T>(scene: Engine.Scene, motion: Promise<T>): Promise<T> {
  const motions = underWay.get(scene) ?? new Set();
  underWay.set(scene, motions.add(motion));
  void motion.then(() => motions.delete(motion));
  return motion;
}

/** The player wants boards without motion. */
export function isStill(scene: Engine.Scene): boolean {
  return prefersReducedMotionIn(scene.game.canvas?.ownerDocument);
}

function pick<Target extends object>(item: Target, names: object): Partial<Target> {
  const keys = Object.keys(names) as (keyof Target)[];
  return Object.fromEntries(keys.map((key) => [key, item[key]])) as Partial<Target>;
}

function isDestroyed(item: object): boolean {
  return (item as { isDestroyed?: boolean }).isDestroyed === true;
}
