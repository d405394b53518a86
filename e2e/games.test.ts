/*
 * Checks that a bot gives the same answer in its worker as on the page, at two levels. The list of
 * games is read from the folders, so a game is included as soon as it has a bot.ts.
 */
import { existsSync, readdirSync } from "node:fs";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import type { GameTable } from "./pages/game";

declare const gameTable: GameTable;

launchBrowser();

/**
 * Needs the slash at the end, or the paths below would resolve beside this folder instead of
 * inside it.
 */
const GAMES = new URL("../src/games/", import.meta.url);
const withBots = readdirSync(GAMES).filter((game) => existsSync(new URL(`${game}/bot.ts`, GAMES)));

it.each(withBots)("the bot of %s thinks in its worker as it does on the page", async (game) => {
  const page = await openPhone(`${inject("devUrl")}/e2e/pages/game.html?game=${game}`);
  await page.waitForFunction(() => "gameTable" in window);
  for (const level of ["easy", "expert"] as const) {
    const { inWorker, onPage, troubles } = await page.evaluate(
      (name) => gameTable.botMoves(name),
      level,
    );
    expect(troubles).toEqual([]);
    expect(inWorker).toMatchObject({ status: "move" });
    // A bot that waits for its moment goes by the clock, which runs on between the two.
    expect({ ...inWorker, thinkMs: null }).toEqual({ ...onPage, thinkMs: null });
  }
});
