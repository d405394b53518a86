import type { Engine } from "@/runtime/engine/engine";
import { picturesAtRest } from "./comingPictures";
import { onSceneEnd } from "./sceneEnd";

const DEFAULT_VOLUME = 0.5;
const AT_ONCE = 2;

/**
 * Fetches the files of these sounds while the board is already played on, and after its pictures. The
 * engine's own loader would keep the board empty until the last of them has come or failed.
 */
export function preloadSfx(
  scene: Engine.Scene,
  assetBase: string,
  files: Readonly<Record<string, string>>,
  keys: readonly string[] = Object.keys(files),
): void {
  const { signal } = endOf(scene);
  const waiting = keys.filter((key) => files[key]);
  async function loadInTurn(): Promise<void> {
    await picturesAtRest();
    for (let key = waiting.shift(); key && !signal.aborted; key = waiting.shift()) {
      await loadSound(scene, key, assetBase + files[key], signal).catch(() => {});
    }
  }
  // On a slow line, what the player opens meanwhile must not wait for all of them.
  for (let lane = 0; lane < AT_ONCE; lane++) void loadInTurn();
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
): Promise<void> {
  const { context } = scene.sound as Partial<Engine.Sound.WebAudioSoundManager>;
  const { audio } = scene.cache;
  if (!context || audio.exists(key)) return;
  const answer = await fetch(address, { signal }).catch(() =>
    // Without a network, the browser may still have the file from an earlier game.
    fetch(address, { signal, cache: "force-cache" }),
  );
  if (!answer.ok) return;
  const sound = await context.decodeAudioData(await answer.arrayBuffer());
  if (!signal.aborted) audio.add(key, sound);
}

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
