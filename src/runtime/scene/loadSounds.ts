import common from "virtual:common-sounds";
import type { Engine } from "@/runtime/engine/engine";
import { onSceneEnd } from "./sceneEnd";

const AT_ONCE = 2;

/**
 * Fetches the files of these sounds while the board is already played on. The engine's own loader
 * would keep the board empty until the last of them has come or failed.
 */
export function loadSounds(
  scene: Engine.Scene,
  assetBase: string,
  files: Readonly<Record<string, string>>,
): void {
  const { signal } = endOf(scene);
  const waiting = Object.keys(files);
  async function loadInTurn(): Promise<void> {
    for (let key = waiting.shift(); key && !signal.aborted; key = waiting.shift()) {
      const file = files[key]!;
      await loadSound(scene, key, common[file] ?? assetBase + file, signal).catch(() => {});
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
