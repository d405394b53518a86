import { useEffect, useState } from "react";
import { isModeLoaded } from "@/catalog/builtModes";
import { onBecomeVisible } from "@/core/appActivity";
import { listenTo } from "@/core/events";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import {
  cacheBotForOffline,
  cacheSoloForOffline,
  isBotOfflineReady,
  isSoloOfflineReady,
} from "@/offline/gamePacks";

/** Whether the current game is available offline. */
export interface GamePack {
  state: "loading" | "ready" | "failed";
  /** Downloads the game's files again. */
  prepare(): void;
}

const PACKS = {
  solo: { fetch: cacheSoloForOffline, look: isSoloOfflineReady },
  bot: { fetch: cacheBotForOffline, look: isBotOfflineReady },
};

/** Caches the game's files for offline use once its table is ready. */
export function useGamePack(
  pack: keyof typeof PACKS,
  gameId: string,
  isTableReady: boolean,
): GamePack {
  const [state, setState] = useState<GamePack["state"]>("loading");
  const [attempt, setAttempt] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs again with each attempt.
  useEffect(() => {
    setState("loading");
    if (!isTableReady) return;
    const looks = createAnswerOrder();
    const ask = async (question: (gameId: string) => Promise<boolean>) => {
      const isUsable = looks.begin();
      const isReady = (await question(gameId)) || isAtHandOnly(gameId, pack);
      // A check that finds nothing must not hide the result of a download that is still running.
      if (isUsable(isReady)) setState(isReady ? "ready" : "failed");
    };
    const { fetch, look } = PACKS[pack];
    void ask(fetch);
    const stops = [
      listenTo(navigator.serviceWorker, "controllerchange", () => void ask(fetch)),
      listenTo(window, "focus", () => void ask(look)),
      onBecomeVisible(() => void ask(look)),
    ];
    return () => {
      looks.outdateAll();
      for (const stop of stops) stop();
    };
  }, [pack, gameId, isTableReady, attempt]);

  return { state, prepare: () => setAttempt(attempt + 1) };
}

/** Without a service worker, the files that this page has loaded last until it is closed. */
function isAtHandOnly(gameId: string, pack: keyof typeof PACKS): boolean {
  return !navigator.serviceWorker?.controller && isModeLoaded(gameId, pack);
}
