import type { Engine } from "@/runtime/engine/engine";

/** A sound that follows something moving: rolling, wind, an engine. */
export interface LoopingSound {
  /** Moves volume and rate towards the wanted ones; called every frame. */
  update(active: boolean, volume: number, rate: number, elapsedMs: number): void;
  stop(): void;
  destroy(): void;
}

const SMOOTHING_MS = 70;
/** A frame that stalled longer must not make the sound jump. */
const MAX_ELAPSED_MS = 100;
const MAX_VOLUME = 0.6;
const MIN_RATE = 0.5;
const MAX_RATE = 2;
const AUDIBLE = 0.002;

/** A looping sound of the scene, silent until it is updated; without the sound it does nothing. */
export function createLoopingSound(scene: Engine.Scene, key: string): LoopingSound {
  /** Null until its file has come. */
  let sound: Engine.Sound.WebAudioSound | null = null;
  let volume = 0;
  let rate = 1;
  let destroyed = false;

  function stop(): void {
    volume = 0;
    sound?.stop();
  }

  return {
    stop,
    update(active, wantedVolume, wantedRate, elapsedMs) {
      if (destroyed) return;
      if (!active) return stop();
      sound ??= addLoop(scene, key);
      if (!sound) return;
      const pull = 1 - Math.exp(-clamp(elapsedMs, 0, MAX_ELAPSED_MS) / SMOOTHING_MS);
      volume += (clamp(wantedVolume, 0, MAX_VOLUME) - volume) * pull;
      rate += (clamp(wantedRate, MIN_RATE, MAX_RATE) - rate) * pull;
      sound.setVolume(volume);
      sound.setRate(rate);
      if (volume <= AUDIBLE) {
        if (sound.isPlaying) sound.stop();
      } else if (!sound.isPlaying && !scene.sound.locked) {
        sound.play();
      }
    },
    destroy() {
      if (destroyed) return;
      stop();
      sound?.destroy();
      destroyed = true;
    },
  };
}

function addLoop(scene: Engine.Scene, key: string): Engine.Sound.WebAudioSound | null {
  if (!scene.cache.audio.exists(key)) return null;
  return scene.sound.add(key, { loop: true, volume: 0 }) as Engine.Sound.WebAudioSound;
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(Math.max(value, low), high);
}
