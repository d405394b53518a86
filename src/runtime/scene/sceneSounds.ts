import type { Engine } from "@/runtime/engine/engine";

const DEFAULT_VOLUME = 0.5;

/** Plays a loaded sound once. A board never fails for a sound. */
export function playSceneSfx(
  scene: Engine.Scene,
  key: string,
  volume = DEFAULT_VOLUME,
  detune = 0,
): void {
  try {
    if (!scene.cache.audio.exists(key) || isMuteUntilGesture(scene)) return;
    scene.sound.play(key, detune === 0 ? { volume } : { volume, detune });
  } catch {
    // A sound that cannot be played must not stop the game.
  }
}

/** Browsers hold back sounds until the first gesture, and would then play them all at once. */
function isMuteUntilGesture({ sound }: Engine.Scene): boolean {
  const { context } = sound as Partial<Engine.Sound.WebAudioSoundManager>;
  return context?.state !== "running" && navigator.userActivation?.hasBeenActive === false;
}
