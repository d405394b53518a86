/*
 * Performs touch gestures on a page that shows a single game, and checks what the game makes of
 * them. Each test starts with openTable, which sets the page that the other helpers share, so
 * nothing else may run before it. Squares or slider positions are turned into points, and dragOver
 * sends these to the browser as touch events.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import type { ChessState } from "../src/games/chess/state";
import { launchBrowser, openPhone } from "./browser";
import type { GameTable } from "./pages/game";

declare const gameTable: GameTable;

launchBrowser();

let page: Page;

async function openTable(game: string): Promise<void> {
  page = await openPhone(`${inject("devUrl")}/e2e/pages/game.html?game=${game}&lang=en`);
  await page.waitForFunction(() => "gameTable" in window);
}

/**
 * The first point puts the finger down and the others move it. touchEnd carries no points, so the
 * finger lifts where it was last: e2, e3, e5 releases the piece on e5.
 */
async function dragOver(points: { x: number; y: number; radiusY?: number }[]): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  for (const [step, point] of points.entries()) {
    const type = step === 0 ? "touchStart" : "touchMove";
    await touch.send("Input.dispatchTouchEvent", { type, touchPoints: [point] });
  }
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

async function drag(...squares: string[]): Promise<void> {
  const centreOf = async (square: string) => {
    const label = new RegExp(`^${square}:`);
    const box = await page.getByRole("button", { name: label, includeHidden: true }).boundingBox();
    return { x: box!.x + box!.width / 2, y: box!.y + box!.height / 2 };
  };
  // Measures all squares before the first touch, so the drag can't shift its own targets.
  await dragOver(await Promise.all(squares.map(centreOf)));
}

const lastMove = () => page.evaluate(() => (gameTable.state() as ChessState).lastMove?.san ?? null);

const offers = (cell: string) =>
  page
    .getByRole("button", { name: cell })
    .count()
    .then((count) => count === 1);

it("a piece can be dragged to legal squares only", async () => {
  await openTable("chess");
  // The first drag may start before the pieces are loaded. Its target is illegal, so it only
  // selects the pawn and can be repeated.
  await expect
    .poll(async () => {
      await drag("e2", "e3", "e5");
      return offers("e4: empty, a legal move");
    })
    .toBe(true);
  expect(await lastMove()).toBeNull();
  // Passes over g2, which isn't a legal target. Only the square of the release decides.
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

it("the power of a shot can be dragged up from the end of its slider, close to a button", async () => {
  await openTable("pool");
  const power = page.getByRole("slider", { name: "Power" });
  const { x, y, width, height } = (await power.boundingBox())!;
  // A share counts from the lower end, so at(0.3) lies 70% down the slider and must set a power of
  // 30.
  const at = (share: number) => ({ x: x + width / 2, y: y + height * (1 - share), radiusY: 15 });
  await dragOver([at(0.01), at(0.1), at(0.3)]);
  await expect.poll(() => power.inputValue()).toBe("30");
});
