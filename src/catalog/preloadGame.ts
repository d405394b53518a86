import { useEffect } from "react";
import { savesData } from "@/core/connection/goodConnection";
import { fetchLateModules } from "@/core/defer/lateModule";
import { whenIdle } from "@/core/defer/whenIdle";
import { loadGameTexts } from "@/i18n/texts";
import { botLoaders, deviceLoaders, gameLoaders, soloLoaders } from "./loaders";

/**
 * Games whose download has started in this page. Failed ones are removed, so that they can be tried
 * again.
 */
const started = new Set<string>();

/**
 * Loads a game ahead of time, unless data saver is on. Also on slow connections, because a player
 * who opens a game's page usually wants to play it. Includes everything for tables on this device,
 * so that they open even if the connection drops.
 */
export function preloadGameWhenIdle(gameId: string): void {
  if (started.has(gameId) || !Object.hasOwn(gameLoaders, gameId) || savesData()) return;
  started.add(gameId);
  whenIdle(() => {
    fetchAhead(gameId);
    fetchDevicePlay(gameId).catch(() => started.delete(gameId));
  });
}

/**
 * For a game's own page. Starts at once, because the player may not stay there until the browser is
 * idle.
 */
export function usePreloadGame(gameId: string): void {
  useEffect(() => {
    preloadGameWhenIdle(gameId);
    if (started.has(gameId)) fetchAhead(gameId);
  }, [gameId]);
}

/** Call this when the player is about to open the game's table. */
export function preloadGameNow(gameId: string): void {
  if (!Object.hasOwn(gameLoaders, gameId)) return;
  started.add(gameId);
  fetchAhead(gameId);
}

function fetchAhead(gameId: string): void {
  // Games without rules can only be played alone.
  const loaders = deviceLoaders[gameId] ? gameLoaders : soloLoaders;
  loaders[gameId]?.().catch(() => started.delete(gameId));
}

async function fetchDevicePlay(gameId: string): Promise<void> {
  const [{ default: game }, bot] = await Promise.all([
    gameLoaders[gameId]!(),
    botLoaders[gameId]?.(),
    deviceLoaders[gameId]?.(),
    soloLoaders[gameId]?.(),
  ]);
  await Promise.all([
    loadGameTexts(game.gameId, game.translations),
    bot?.default.decide(),
    fetchLateModules(),
  ]);
}
