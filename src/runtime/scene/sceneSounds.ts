import type { Engine } from "@/runtime/engine/engine";

const DEFAULT_VOLUME = 0.5;

/** Queues the files of these sounds; to be called in the scene's `preload`. */
export function preloadSfx(
  scene: Engine.Scene,
  assetBase: string,
  files: Readonly<Record<string, string>>,
  keys: readonly string[],
): void {
  for (const key of keys) {
    const file = files[key];
    if (file) scene.load.audio(key, assetBase + file);
  }
}

/** Plays a loaded sound once. A board never fails for a sound. */
export function playSceneSfx(
  scene: Engine.Scene,
  key: string,
  volume = DEFAULT_VOLUME,
  detune = 0,
): void {
  try {
    if (!scene.cache.audio.exists(key)) return;
    scene.sound.play(key, detune === 0 ? { volume } : { volume, detune });
  } catch {
    // Silence is the worst that may happen here.
  }
}
