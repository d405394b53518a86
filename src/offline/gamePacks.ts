import { askWorker } from "@/core/askWorker";
import { isRecord } from "@/core/isRecord";
import { isNativePlatform } from "@/core/native/nativeShell";
import { pageBuild } from "@/core/update/updateMarker";

/*
 * Each game has two packs of files for offline play: `SOLO` for playing alone, and `BOT` for tables
 * with bots or with several people on one device. These functions resolve to whether the pack is
 * complete, and never reject.
 */

type PackMessage = "CACHE_SOLO" | "CHECK_SOLO" | "CACHE_BOT" | "CHECK_BOT";

const FETCH_MS = 30_000;
const LOOK_MS = 3000;

/** Download missing files first. */
export const cacheSoloForOffline = (gameId: string) => ask("CACHE_SOLO", gameId, FETCH_MS);
export const cacheBotForOffline = (gameId: string) => ask("CACHE_BOT", gameId, FETCH_MS);

/** Only check the stored files. */
export const isSoloOfflineReady = (gameId: string) => ask("CHECK_SOLO", gameId, LOOK_MS);
export const isBotOfflineReady = (gameId: string) => ask("CHECK_BOT", gameId, LOOK_MS);

async function ask(type: PackMessage, gameId: string, waitMs: number): Promise<boolean> {
  if (isNativePlatform()) return true;
  const message = { type, gameId, build: pageBuild() };
  const reply = await askWorker(message, waitMs).catch(() => null);
  return isRecord(reply) && reply.ready === true;
}
