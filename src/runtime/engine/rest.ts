import { type Engine, GameEngine } from "./engine";
import { beforeMotion, resumeFrames, stopFrames, tickWithoutSound, timersOf } from "./internals";
import { WAKE_EVENT } from "./wake";

/** A scene with its own `update` is drawn at full speed, unless `isStill` returns true. */
export interface StillScene {
  isStill?(): boolean;
}

const REST_AFTER_MS = 500;
const RESTING_FRAME_MS = 500;
/** Sound is suspended this long after the last motion. Resuming it delays the next sound. */
const SILENCE_AFTER_MS = 10_000;

/**
 * Listened to on the whole page: a drag may start or end outside the board, and some games are
 * steered by keys.
 */
const INPUT_EVENTS = ["pointerdown", "pointermove", "pointerup", "wheel", "keydown"] as const;
const LISTENING = { capture: true, passive: true };

/**
 * Draws a board without motion only twice a second, to save battery while the player thinks.
 * Motion, input, a resize or `wakeBoard` restore full speed at once.
 */
export function restWhenStill(game: Engine.Game): void {
  const { events, loop, scale } = game;
  const known = new WeakSet<Engine.Scene>();
  let lastMotion = performance.now();
  let resting: ReturnType<typeof setInterval> | null = null;

  const wake = () => {
    lastMotion = performance.now();
    if (resting === null) return;
    clearInterval(resting);
    resting = null;
    resumeFrames(game);
  };

  const rest = () => {
    stopFrames(game);
    resting = setInterval(() => {
      if (document.hidden) return;
      if (performance.now() - lastMotion < SILENCE_AFTER_MS) loop.tick();
      else tickInSilence(game);
    }, RESTING_FRAME_MS);
  };

  const afterFrame = () => {
    for (const scene of game.scene.scenes) {
      if (known.has(scene)) continue;
      known.add(scene);
      beforeMotion(scene, wake);
    }
    if (game.scene.scenes.some(isMoving)) wake();
    else if (resting === null && performance.now() - lastMotion >= REST_AFTER_MS) rest();
  };

  const { BLUR, DESTROY, FOCUS, POST_RENDER, VISIBLE } = GameEngine.Core.Events;
  events.on(POST_RENDER, afterFrame);
  for (const event of [WAKE_EVENT, VISIBLE, FOCUS, BLUR]) events.on(event, wake);
  scale.on(GameEngine.Scale.Events.RESIZE, wake);
  for (const event of INPUT_EVENTS) addEventListener(event, wake, LISTENING);

  // The engine destroys a game in its next frame, which would come too late on a resting board.
  const destroy = game.destroy.bind(game);
  game.destroy = (...options) => {
    destroy(...options);
    wake();
  };
  events.once(DESTROY, () => {
    if (resting !== null) clearInterval(resting);
    for (const event of INPUT_EVENTS) removeEventListener(event, wake, LISTENING);
  });
}

/** True if something in the scene changes from frame to frame. */
function isMoving(scene: Engine.Scene): boolean {
  return (
    updatesItself(scene as Engine.Scene & StillScene) ||
    scene.load?.isLoading() ||
    scene.tweens?.tweens.some(isUnderWay) ||
    timersOf(scene).some((timer) => !timer.paused) ||
    scene.cameras?.cameras.some(hasEffect) ||
    scene.sys.updateList?.getActive().some(emitsParticles)
  );
}

function updatesItself(scene: Engine.Scene & StillScene): boolean {
  if (scene.isStill) return !scene.isStill();
  return scene.update !== GameEngine.Scene.prototype.update && scene.sys.isActive();
}

function isUnderWay(tween: Engine.Tweens.BaseTween): boolean {
  const over =
    tween.isPendingRemove() || tween.isRemoved() || tween.isFinished() || tween.isDestroyed();
  return !over && !tween.isPaused();
}

function hasEffect(camera: Engine.Cameras.Scene2D.Camera): boolean {
  const { fadeEffect, flashEffect, panEffect, rotateToEffect, shakeEffect, zoomEffect } = camera;
  return [fadeEffect, flashEffect, panEffect, rotateToEffect, shakeEffect, zoomEffect].some(
    (effect) => effect.isRunning,
  );
}

function emitsParticles(item: Engine.GameObjects.GameObject): boolean {
  const emitter = item as Partial<Engine.GameObjects.Particles.ParticleEmitter>;
  return !!emitter.emitting || !!emitter.getAliveParticleCount?.();
}

/**
 * A running audio context costs as much in silence as with sound, so it is suspended when no sound
 * plays. Music has its own player. The next frame at full speed resumes the context.
 */
function tickInSilence(game: Engine.Game): void {
  const { loop, sound } = game;
  const { context } = sound as Partial<Engine.Sound.WebAudioSoundManager>;
  if (!context || sound.getAllPlaying().length > 0) {
    loop.tick();
    return;
  }
  tickWithoutSound(game);
  if (context.state === "running") context.suspend().catch(() => {});
}
