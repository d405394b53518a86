import type { Engine } from "@/runtime/engine/engine";

/**
 * Plays a loaded sound once, as `playSceneSfx` does, in a fraction of its time: for games in which every
 * frame counts, and several sounds may begin in one.
 */
export function playQuickly(scene: Engine.Scene, key: string, volume: number, detune = 0): void {
  const { context, destination } = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
  const buffer = context && scene.cache.audio.get(key);
  // Browsers hold sounds back until the first gesture, and would then play them all at once.
  const isHeldBack = context?.state !== "running" && !navigator.userActivation?.hasBeenActive;
  if (!context || !destination || !buffer || isHeldBack) return;
  const source = context.createBufferSource();
  const gain = context.createGain();
  source.buffer = buffer;
  if (detune !== 0) source.detune.value = detune;
  gain.gain.value = volume;
  source.connect(gain).connect(destination);
  source.onended = () => gain.disconnect();
  source.start();
}
