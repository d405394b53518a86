import { useEffect } from "react";
import { isBuilt, isModeLoaded } from "@/catalog/builtModes";
import { gameCatalog } from "@/catalog/games";
import { onBecomeVisible } from "@/core/appActivity";
import { LIBRARY_UPDATED_EVENT, listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { createStore } from "@/core/store";
import { useLibraryProgress } from "@/core/update/libraryProgress";
import { pageBuild } from "@/core/update/updateMarker";
import { useStore } from "@/core/useStore";
import { checkOfflineLibrary, type OfflineLibrary } from "./offlineLibrary";

/** Games in neither map are still being checked. */
export type OfflineReadiness = OfflineLibrary;

const KEPT_KEY = "tarnivo.offline-games.v1";
const PROGRESS_DELAY_MS = 2000;

/** The last answer, shared by all screens and stored for the next visit. */
const known = createStore(readKept());
const looks = createAnswerOrder();

/** Games that can be played offline once their files are downloaded. */
export const PACKED_GAMES = gameCatalog
  .map((game) => ({ id: game.id, solo: isBuilt(game, "solo"), bot: isBuilt(game, "bot") }))
  .filter(({ solo, bot }) => solo || bot);

const ASKED_GAMES = {
  solo: PACKED_GAMES.filter((game) => game.solo).map((game) => game.id),
  bot: PACKED_GAMES.filter((game) => game.bot).map((game) => game.id),
};

/** Which games can be played offline. Checked again whenever that may have changed. */
export function useOfflineReadiness(offline: boolean, enabled = true): OfflineReadiness {
  const readiness = useStore(known);
  // Checking all files takes seconds on a phone, so it is done before the connection is lost.
  const isDownloaded = useLibraryProgress().phase === "ready";
  const wanted = enabled || (isDownloaded && !ASKED_GAMES.bot.every((id) => readiness.bot[id]));

  // biome-ignore lint/correctness/useExhaustiveDependencies: checks again when the connection is lost.
  useEffect(() => {
    if (!wanted) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const lookSoon = () => {
      if (document.hidden) return;
      timer ??= setTimeout(() => {
        timer = undefined;
        void look();
      }, PROGRESS_DELAY_MS);
    };

    void look();
    const stops = [
      listenTo(window, "focus", look),
      onBecomeVisible(look),
      listenTo(navigator.serviceWorker, "controllerchange", look),
      listenTo(window, LIBRARY_UPDATED_EVENT, lookSoon),
    ];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [offline, wanted]);

  return readiness;
}

async function look(): Promise<void> {
  const isUsable = looks.begin();
  const stored = await checkOfflineLibrary(ASKED_GAMES);
  if (!isUsable(true)) return;
  if (stored) keep(stored);
  // No answer doesn't mean that the files are missing.
  const { solo, bot } = stored ?? known.get();
  known.set({ solo: withGamesAtHand(solo, "solo"), bot: withGamesAtHand(bot, "bot") });
}

/** True if one way to play is ready, undefined while unknown. */
export function readinessOf(
  { solo, bot }: OfflineReadiness,
  game: { id: string; solo: boolean; bot: boolean },
): boolean | undefined {
  const packs = [game.solo ? solo[game.id] : false, game.bot ? bot[game.id] : false];
  if (packs.includes(true)) return true;
  return packs.includes(undefined) ? undefined : false;
}

export function readinessKey(ready: boolean | undefined, offline: boolean): string {
  if (ready === undefined) return "gamesPage.cache.checking";
  if (ready) return "gamesPage.cache.ready";
  return offline ? "gamesPage.cache.needsConnection" : "gamesPage.cache.needsDownload";
}

/** Don't store "nothing is ready", because that may be outdated at the next visit. */
function keep(readiness: OfflineReadiness): void {
  if (!Object.values(readiness.bot).includes(true)) return;
  writeStoredJson(KEPT_KEY, { ...readiness, build: pageBuild() });
}

function readKept(): OfflineReadiness {
  const { build, solo, bot } = readStoredJson<Record<string, unknown>>(KEPT_KEY, {});
  // Another build has other files.
  const isOurs = build === pageBuild() && isRecord(solo) && isRecord(bot);
  return isOurs ? ({ solo, bot } as unknown as OfflineReadiness) : { solo: {}, bot: {} };
}

/** Games loaded by this page keep working until it is closed. */
function withGamesAtHand(pack: OfflineReadiness["solo"], mode: "solo" | "bot") {
  return Object.fromEntries(
    ASKED_GAMES[mode].map((id) => [id, pack[id] === true || isModeLoaded(id, mode)]),
  );
}
