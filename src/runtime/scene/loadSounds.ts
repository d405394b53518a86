import common from "virtual:common-sounds";
import type { Engine } from "@/runtime/engine/engine";
import { wakeBoard } from "@/runtime/engine/wake";
import { onSceneEnd } from "./sceneEnd";

const AT_ONCE = 2;
const DEFAULT_VOLUME = 0.5;

/**
 * Loads the sounds while the board can already be played. The engine's own loader would keep the
 * board empty until the last file has loaded or failed. Returns the number of files that failed.
 */
export async function loadSounds(
  scene: Engine.Scene,
  assetBase: string,
  files: Readonly<Record<string, string>>,
): Promise<number> {
  const { signal } = endOf(scene);
  const waiting = Object.keys(files);
  let missing = 0;
  async function loadInTurn(): Promise<void> {
    for (let key = waiting.shift(); key && !signal.aborted; key = waiting.shift()) {
      const file = files[key]!;
      const address = common[file] ?? assetBase + file;
      const isHere = await loadSound(scene, key, address, signal).catch(() => false);
      if (!isHere) missing += 1;
    }
  }
  // Only a few at a time, so that other requests aren't delayed on a slow connection.
  await Promise.all(Array.from({ length: AT_ONCE }, loadInTurn));
  return missing;
}

function endOf(scene: Engine.Scene): AbortController {
  const leaving = new AbortController();
  onSceneEnd(scene, () => leaving.abort());
  return leaving;
}

async function loadSound(
  scene: Engine.Scene,
  key: string,
  address: string,
  signal: AbortSignal,
): Promise<boolean> {
  const { context } = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
  const { audio } = scene.cache;
  if (!context || audio.exists(key)) return true;
  const answer = await fetch(address, { signal }).catch(() =>
    // Offline, the browser may still have the file in its cache.
    fetch(address, { signal, cache: "force-cache" }),
  );
  if (!answer.ok) return false;
  const sound = await context.decodeAudioData(await answer.arrayBuffer());
  if (!signal.aborted) audio.add(key, sound);
  return true;
}

/**
 * Plays a loaded sound once. Bypasses the engine's sound objects, which take many times as long:
 * several sounds may start in one frame. `detune` is in cents.
 */
export function playSceneSfx(
  scene: Engine.Scene,
  key: string,
  volume = DEFAULT_VOLUME,
  detune = 0,
): void {
  try {
    const sound = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
    const { context, destination, gameLostFocus } = sound;
    const buffer = context && scene.cache.audio.get(key);
    if (!buffer || !destination || isHeldBack(context, gameLostFocus)) return;
    const source = context.createBufferSource();
    const gain = context.createGain();
    source.buffer = buffer;
    // Not every browser supports `source.detune`.
    source.playbackRate.value = 2 ** (detune / 1200);
    gain.gain.value = volume;
    source.connect(gain).connect(destination);
    source.onended = () => gain.disconnect();
    source.start();
    // A resting board suspends its sound.
    wakeBoard(scene.game);
  } catch {
    // A sound that can't be played must not stop the game.
  }
}

/**
 * Browsers hold back sounds until the first gesture, and the engine while the page has lost the
 * focus. Afterwards, all sounds started meanwhile would play at once.
 */
function isHeldBack({ state }: BaseAudioContext, gameLostFocus = false): boolean {
  if (state === "running") return false;
  return gameLostFocus || navigator.userActivation?.hasBeenActive === false;
}
