import { useEffect, useState } from "react";
import { isAtHand, isBuilt } from "@/catalog/builtModes";
import { gameCatalog } from "@/catalog/games";
import { onBecomeVisible } from "@/core/appActivity";
import { LIBRARY_UPDATED_EVENT, listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { useLibraryProgress } from "@/core/update/libraryProgress";
import { pageBuild } from "@/core/update/updateMarker";
import { checkOfflineLibrary, type OfflineLibrary } from "./offlineLibrary";

/** What is known of each game's files; a game that is in neither map is still being looked up. */
export type OfflineReadiness = OfflineLibrary;

const KEPT_KEY = "tarnivo.offline-games.v1";
const PROGRESS_DELAY_MS = 2000;

/** The last answer: neither the next screen nor the next visit need wait for its own. */
let known = readKept();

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
  const [readiness, setReadiness] = useState(known);
  // Looking through all files takes a phone seconds: it is done before the network goes.
  const isDownloaded = useLibraryProgress().phase === "ready";
  const wanted = enabled || (isDownloaded && !ASKED_GAMES.bot.every((id) => readiness.bot[id]));

  // biome-ignore lint/correctness/useExhaustiveDependencies: going offline is a reason to look again.
  useEffect(() => {
    if (!wanted) return;
    const looks = createAnswerOrder();
    let timer: ReturnType<typeof setTimeout> | undefined;

    const ask = async () => {
      const isNews = looks.ask();
      const stored = await checkOfflineLibrary(ASKED_GAMES);
      keep(stored);
      known = withGamesAtHand(stored);
      if (isNews(true)) setReadiness(known);
    };
    const askAgain = () => void ask();
    const askSoon = () => {
      if (document.hidden) return;
      timer ??= setTimeout(() => {
        timer = undefined;
        void ask();
      }, PROGRESS_DELAY_MS);
    };

    void ask();
    const stops = [
      listenTo(window, "focus", askAgain),
      onBecomeVisible(askAgain),
      listenTo(navigator.serviceWorker, "controllerchange", askAgain),
      listenTo(window, LIBRARY_UPDATED_EVENT, askSoon),
    ];
    return () => {
      looks.renew();
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [offline, wanted]);

  return readiness;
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

/** A worker that does not answer says nothing of its files. */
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
function withGamesAtHand({ solo, bot }: OfflineReadiness): OfflineReadiness {
  const orAtHand = (pack: Readonly<Record<string, boolean>>, mode: "solo" | "bot") =>
    Object.fromEntries(
      Object.entries(pack).map(([id, ready]) => [id, ready || isAtHand(id, mode)]),
    );
  return { solo: orAtHand(solo, "solo"), bot: orAtHand(bot, "bot") };
}
