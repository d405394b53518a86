/*
 * Runs the same calculation in several places and expects equal results: a bot's move in a worker
 * and on the page, and simulated shots on the page, in a worker and in the test's own process.
 */
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import type { GameTable } from "./pages/game";
import { playShots } from "./shots";

declare const gameTable: GameTable;

launchBrowser();

/** One game for each way of thinking: search, dice, hidden cards, simulated shots, and timing. */
const KINDS = ["chess", "backgammon", "hokm", "pool", "balloon"];

it.each(KINDS)("the bot of %s decides the same in its worker and on the page", async (game) => {
  const page = await openPhone(`${inject("devUrl")}/e2e/pages/game.html?game=${game}`);
  await page.waitForFunction(() => "gameTable" in window);
  for (const level of ["easy", "expert"] as const) {
    const { inWorker, onPage, troubles } = await page.evaluate(
      (name) => gameTable.botMoves(name),
      level,
    );
    expect(troubles).toEqual([]);
    // Without this, two equal failures would pass as agreement.
    expect(inWorker).toMatchObject({ status: "move" });
    expect(inWorker).toEqual(onPage);
  }
});

it("simulates a shot with exactly the same result on the page, in a worker and on the server", async () => {
  const page = await openPhone(`${inject("devUrl")}/e2e/pages/game.html?game=pool`);
  // Kept as source text so that the worker below can run it too. The address is absolute because a
  // script from a blob has no folder to resolve a relative one against.
  const play = `import("${inject("devUrl")}/e2e/shots.ts").then(({ playShots }) => playShots())`;
  // The text of play sits between single quotes here, so it must not contain any itself.
  const inWorker = `new Promise((done) => {
    const code = new Blob(['${play}.then(postMessage)'], { type: "text/javascript" });
    const worker = new Worker(URL.createObjectURL(code), { type: "module" });
    worker.onmessage = ({ data }) => done(data);
  })`;
  const atReferee = playShots();
  expect(await page.evaluate(play)).toEqual(atReferee);
  expect(await page.evaluate(inWorker)).toEqual(atReferee);
});
