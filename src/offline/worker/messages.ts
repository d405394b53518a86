/*
 * Answers one message from a page with the help of the library. Except for a build check, a
 * message that names a build first records it for the tab; then the type selects a check, a
 * download round or the preparation of one game. Failures of these library calls turn into
 * negative replies.
 */
import { rememberTab } from "./builds";
import { isStorageFull, type Library, type Mode } from "./library";
import type { World } from "./site";

/** A message from a page. */
export interface WorkerMessage {
  type?: unknown;
  build?: unknown;
  gameId?: unknown;
}

const PACKS: Record<string, Mode> = { SOLO: "games", BOT: "bots" };

/** Returns the reply, or undefined if there is none. `tab` is the client id of the page. */
export async function answerMessage(
  world: World,
  library: Library,
  tab: string,
  { type, build, gameId }: WorkerMessage,
): Promise<unknown> {
  if (type === "CHECK_BUILD") return { build: world.build };
  if (build !== undefined) await rememberTab(world, tab, build).catch(() => {});
  if (type === "CHECK_LIBRARY") return library.check(build).catch(() => ({ solo: {}, bot: {} }));
  if (type === "CACHE_LIBRARY") {
    // Another build's page can't continue this download. Here -1 means that there is no count, as
    // a finished round reports 0.
    if (build !== world.build) return { ready: false, remaining: -1, build: world.build };
    const failed = { ready: false, remaining: -1 };
    return library
      .downloadRound()
      .catch((error) => ({ ...failed, isStorageFull: isStorageFull(error) }));
  }
  // "CACHE_BOT" leads to the "bots" list with downloads allowed. Any other form leaves `pack`
  // undefined, so there is no reply.
  const [, action, pack] = /^(CACHE|CHECK)_(SOLO|BOT)$/.exec(String(type)) ?? [];
  if (!pack || typeof gameId !== "string") return undefined;
  const prepared = library.prepare(PACKS[pack]!, gameId, build, action === "CACHE");
  return { ready: await prepared.catch(() => false) };
}
