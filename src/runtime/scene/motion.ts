import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { afterEachFrame, onTweenDropped } from "@/runtime/engine/internals";
import { isOpen } from "./sceneEnd";

/** The properties of an object that can be animated, such as `x`, `alpha` or `scale`. */
export type Numbers<Target> = {
  [Name in keyof Target as Target[Name] extends number ? Name : never]?: number;
};

export interface MotionOptions {
  ms: number;
  delay?: number;
  ease?: string | ((share: number) => number);
  /** Returns to the start values afterwards. */
  yoyo?: boolean;
  /** Called after each frame with the progress from 0 to 1. */
  onFrame?(share: number): void;
}

/**
 * Animations don't run in a hidden tab. They are ended after this delay, so that the game can
 * continue.
 */
const STALL_MS = 1000;

/** Animations and pauses that haven't ended. */
const runningMotions = new WeakMap<Engine.Scene, Set<Promise<unknown>>>();

/**
 * Animates properties to their end values, or sets them at once with reduced motion. Never rejects:
 * resolves to true at the end, and to false if the animation was killed or the scene closed; then
 * return without touching the scene. Before animating the same property again, stop the first
 * animation with `this.tweens.killTweensOf(piece)`.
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
  if (isMotionReduced(scene)) {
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
    onTweenDropped(tween, () => settle(false));
    if (onFrame) afterEachFrame(tween, () => onFrame(tween.progress));
  });
  return trackMotion(scene, motion);
}

export interface PulseOptions {
  /** Duration of one way. */
  ms?: number;
  /** How often it goes there and back. */
  beats?: number;
}

/**
 * Highlights something that can be played by animating it to these values and back a few times. It
 * isn't endless, because a board that never rests drains the battery. Returns a function that stops
 * it early.
 *
 *     const stop = pulse(this, ring, { alpha: 0.35 });
 */
export function pulse<Target extends object>(
  scene: Engine.Scene,
  target: Target,
  to: Numbers<Target>,
  { ms = 600, beats = 3 }: PulseOptions = {},
): () => void {
  if (!isOpen(scene) || isMotionReduced(scene)) return () => {};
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

/** Sparks and points `wait` this long, so that the move itself is drawn first. */
export const ONE_FRAME_MS = 20;

/** Resolves like `tweenTo`, but takes the same time with reduced motion. */
export function wait(scene: Engine.Scene, ms: number): Promise<boolean> {
  if (ms <= 0 || !isOpen(scene)) return Promise.resolve(isOpen(scene));
  return trackMotion(scene, new Promise((resolve) => setTimeout(() => resolve(isOpen(scene)), ms)));
}

/**
 * Resolves when all animations of the scene have ended, including sparks and floating texts.
 * Ignores `pulse`.
 */
export async function allMotionEnded(scene: Engine.Scene): Promise<void> {
  const motions = runningMotions.get(scene);
  while (motions?.size) {
    await Promise.all(motions);
    // Code that awaited one of them may start the next one now.
    await new Promise((resolve) => setTimeout(resolve));
  }
}

function trackMotion<T>(scene: Engine.Scene, motion: Promise<T>): Promise<T> {
  const motions = runningMotions.get(scene) ?? new Set();
  runningMotions.set(scene, motions.add(motion));
  void motion.then(() => motions.delete(motion));
  return motion;
}

/** True if the player prefers reduced motion. */
export function isMotionReduced(scene: Engine.Scene): boolean {
  return prefersReducedMotionIn(scene.game.canvas?.ownerDocument);
}

function pick<Target extends object>(item: Target, names: object): Partial<Target> {
  const keys = Object.keys(names) as (keyof Target)[];
  return Object.fromEntries(keys.map((key) => [key, item[key]])) as Partial<Target>;
}

function isDestroyed(item: object): boolean {
  return (item as { isDestroyed?: boolean }).isDestroyed === true;
}
