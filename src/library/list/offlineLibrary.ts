import { askWorker } from "@/core/askWorker";
import { entriesOf, isFlag } from "@/core/checks";
import { isNativePlatform } from "@/core/native/nativeShell";
import { fieldsOf } from "@/core/reading";
import { pageBuild } from "@/core/update/updateMarker";

/** Maps game ids to whether their files are on this device, for solo play and for bots. */
export interface OfflineLibrary {
  solo: Readonly<Record<string, boolean>>;
  bot: Readonly<Record<string, boolean>>;
}

interface GamesByPack {
  solo: readonly string[];
  bot: readonly string[];
}

const ANSWER_MS = 15_000;

/** Asks the service worker which games are available offline. Returns null without an answer. */
export async function checkOfflineLibrary(games: GamesByPack): Promise<OfflineLibrary | null> {
  if (isNativePlatform()) return answerFor(games, () => true);
  const message = { type: "CHECK_LIBRARY", build: pageBuild() };
  const reply = await askWorker(message, ANSWER_MS).catch(() => null);
  const { solo, bot } = fieldsOf(reply);
  if (!isReport(solo) || !isReport(bot)) return null;
  return answerFor(games, (pack, gameId) => (pack === "solo" ? solo : bot)[gameId] === true);
}

function answerFor(
  games: GamesByPack,
  isReady: (pack: keyof GamesByPack, gameId: string) => boolean,
): OfflineLibrary {
  const answer = (pack: keyof GamesByPack) =>
    Object.fromEntries(games[pack].map((gameId) => [gameId, isReady(pack, gameId)]));
  return { solo: answer("solo"), bot: answer("bot") };
}

const isReport = entriesOf(isFlag);
