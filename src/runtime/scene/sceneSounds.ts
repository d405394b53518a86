import type { Engine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";

const DEFAULT_VOLUME = 0.5;

/**
 * Plays a loaded sound once; a board never fails for a sound. Past the engine's own way, which takes many
 * times as long: several sounds may begin in one frame. `detune` is in cents.
 */
export function playSceneSfx(
  scene: Engine.Scene,
  key: string,
  volume = DEFAULT_VOLUME,
  detune = 0,
): void {
  try {
    const { context, destination } = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
    const buffer = context && scene.cache.audio.get(key);
    if (!buffer || !destination || isMuteUntilGesture(context)) return;
    const source = context.createBufferSource();
    const gain = context.createGain();
    source.buffer = buffer;
    // Not every browser can detune a source.
    source.playbackRate.value = 2 ** (detune / 1200);
    gain.gain.value = volume;
    source.connect(gain).connect(destination);
    source.onended = () => gain.disconnect();
    source.start();
    // While a board rests, sound is switched off.
    wakeBoard(scene.game);
  } catch {
    // A sound that cannot be played must not stop the game.
  }
}

/** Browsers hold back sounds until the first gesture, and would then play them all at once. */
function isMuteUntilGesture({ state }: BaseAudioContext): boolean {
  return state !== "running" && navigator.userActivation?.hasBeenActive === false;
}
