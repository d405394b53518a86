import { useEffect } from "react";
import { isAtHand, isBuilt } from "@/catalog/builtModes";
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

/** What is known of each game's files; a game that is in neither map is still being looked up. */
export type OfflineReadiness = OfflineLibrary;

const KEPT_KEY = "tarnivo.offline-games.v1";
const PROGRESS_DELAY_MS = 2000;

/** The last answer, for all screens: neither the next one nor the next visit need wait for its own. */
const known = createStore(readKept());
const looks = createAnswerOrder();

/** The games that can be played without a network once their files are here. */
export const PACKED_GAMES = gameCatalog
  .map((game) => ({ id: game.id, solo: isBuilt(game, "solo"), bot: isBuilt(game, "bot") }))
  .filter(({ solo, bot }) => solo || bot);

const ASKED_GAMES = {
  solo: PACKED_GAMES.filter((game) => game.solo).map((game) => game.id),
  bot: PACKED_GAMES.filter((game) => game.bot).map((game) => game.id),
};

/** Which games can be played without a network; looked up anew whenever that may have changed. */
export function useOfflineReadiness(offline: boolean, enabled = true): OfflineReadiness {
  const readiness = useStore(known);
  // Looking through all files takes a phone seconds: it is done before the network goes.
  const isDownloaded = useLibraryProgress().phase === "ready";
  const wanted = enabled || (isDownloaded && !ASKED_GAMES.bot.every((id) => readiness.bot[id]));

  // biome-ignore lint/correctness/useExhaustiveDependencies: going offline is a reason to look again.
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
  const isNews = looks.ask();
  const stored = await checkOfflineLibrary(ASKED_GAMES);
  if (!isNews(true)) return;
  if (stored) keep(stored);
  // A worker that does not answer says nothing of its files.
  const { solo, bot } = stored ?? known.get();
  known.set({ solo: withGamesAtHand(solo, "solo"), bot: withGamesAtHand(bot, "bot") });
}

/** True as soon as one way to play is ready; undefined while that is not known. */
export function readinessOf(
  { solo, bot }: OfflineReadiness,
  game: { id: string; solo: boolean; bot: boolean },
): boolean | undefined {
  const packs = [game.solo ? solo[game.id] : false, game.bot ? bot[game.id] : false];
  if (packs.includes(true)) return true;
  return packs.includes(undefined) ? undefined : false;
}

/** The text that says so. */
export function readinessKey(ready: boolean | undefined, offline: boolean): string {
  if (ready === undefined) return "gamesPage.cache.checking";
  if (ready) return "gamesPage.cache.ready";
  return offline ? "gamesPage.cache.needsConnection" : "gamesPage.cache.needsDownload";
}

/** That nothing is ready may be out of date at the next visit: then it is looked up. */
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

/** What this page has already fetched keeps working until it is closed. */
function withGamesAtHand(pack: OfflineReadiness["solo"], mode: "solo" | "bot") {
  return Object.fromEntries(
    ASKED_GAMES[mode].map((id) => [id, pack[id] === true || isAtHand(id, mode)]),
  );
}
