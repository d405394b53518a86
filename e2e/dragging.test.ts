import type { Page } from "playwright-core";
import { beforeEach, expect, inject, it } from "vitest";
import type { ChessState } from "../src/games/chess/state";
import { launchBrowser, openPhone } from "./browser";
import type { GameTable } from "./pages/game";

declare const gameTable: GameTable;

launchBrowser();

let page: Page;
let finger: (type: "touchStart" | "touchMove" | "touchEnd", square?: string) => Promise<unknown>;

beforeEach(async () => {
  page = await openPhone(`${inject("devUrl")}/e2e/pages/game.html?game=chess&lang=en`);
  await page.waitForFunction(() => "gameTable" in window);
  const touch = await page.context().newCDPSession(page);
  const pointOf = async (square: string) => {
    const label = new RegExp(`^${square}:`);
    const box = await page.getByRole("button", { name: label, includeHidden: true }).boundingBox();
    return { x: box!.x + box!.width / 2, y: box!.y + box!.height / 2 };
  };
  finger = async (type, square) =>
    touch.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: square ? [await pointOf(square)] : [],
    });
});

async function drag(...squares: [from: string, ...over: string[]]): Promise<void> {
  const [from, ...over] = squares;
  await finger("touchStart", from);
  for (const square of over) await finger("touchMove", square);
  await finger("touchEnd");
}

const lastMove = () => page.evaluate(() => (gameTable.state() as ChessState).lastMove?.san ?? null);

const offers = (cell: string) =>
  page
    .getByRole("button", { name: cell })
    .count()
    .then((count) => count === 1);

it("a piece can be dragged to legal squares only", async () => {
  // The first drag may start before the pieces are loaded. Its target is illegal, so it only
  // selects the pawn and can be repeated.
  await expect
    .poll(async () => {
      await drag("e2", "e3", "e5");
      return offers("e4: empty, a legal move");
    })
    .toBe(true);
  expect(await lastMove()).toBeNull();
  await drag("g1", "g2", "f3");
  await expect.poll(lastMove).toBe("Nf3");
  // Pieces can't be picked up while the knight is still moving.
  await expect
    .poll(async () => {
      await drag("e7", "e6", "e5");
      return lastMove();
    })
    .toBe("e5");
});
