import { useEffect } from "react";
import { savesData } from "@/core/connection/goodConnection";
import { fetchLateModules } from "@/core/defer/lateModule";
import { whenIdle } from "@/core/defer/whenIdle";
import { loadGameTexts } from "@/i18n/texts";
import { botLoaders, deviceLoaders, gameLoaders, soloLoaders } from "./loaders";

/** Games whose package has been asked for in this page; one that failed may be asked for again. */
const started = new Set<string>();

/**
 * Fetches the game's table ahead of use, once, unless data is to be saved: who reads a game's page
 * means to play it, on a slow line too. What plays on this device comes along, so that it opens even
 * when the server goes away meanwhile.
 */
export function preloadGameWhenIdle(gameId: string): void {
  if (started.has(gameId) || !Object.hasOwn(gameLoaders, gameId) || savesData()) return;
  started.add(gameId);
  whenIdle(() => {
    fetchAhead(gameId);
    fetchDevicePlay(gameId).catch(() => started.delete(gameId));
  });
}

/** For a game's own page, whose reader is given no time to wait for an idle moment. */
export function usePreloadGame(gameId: string): void {
  useEffect(() => {
    preloadGameWhenIdle(gameId);
    if (started.has(gameId)) fetchAhead(gameId);
  }, [gameId]);
}

/** Fetches the game's table at once: the player is on the way to it. */
export function preloadGameNow(gameId: string): void {
  if (!Object.hasOwn(gameLoaders, gameId)) return;
  started.add(gameId);
  fetchAhead(gameId);
}

function fetchAhead(gameId: string): void {
  // A game without rules is only played alone.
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
