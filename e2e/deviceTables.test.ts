import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const cells = (page: Page) => page.getByRole("button", { name: /^Row \d, column \d/ });
const emptyCells = (page: Page) => page.getByRole("button", { name: /^Row .* empty$/ });
const marksOn = async (page: Page) => 25 - (await emptyCells(page).count());

async function openTable(path: string, page?: Page): Promise<Page> {
  const address = `${inject("builtUrl")}${path}?lang=en`;
  const shown = page ?? (await openPhone(address));
  if (page) await page.goto(address);
  await cells(shown).first().waitFor();
  return shown;
}

/** Presses one empty cell after the other until the game is over; off turn, that does nothing. */
async function playOn(page: Page): Promise<void> {
  const again = button(page, "Play again");
  while (!(await again.isVisible())) {
    await emptyCells(page)
      .first()
      .press("Enter", { timeout: 500 })
      .catch(() => {});
    await page.waitForTimeout(100);
  }
}

it("keeps a game against a bot through a reload and without a network, to its rematch", async () => {
  const page = await openTable("/g/tictactoe/bot/1/easy");
  await page.getByText("Your turn", { exact: false }).first().waitFor();
  await emptyCells(page).first().press("Enter");
  await expect.poll(() => marksOn(page)).toBeGreaterThanOrEqual(2);
  await page.getByText("Your turn", { exact: false }).first().waitFor();
  const marks = await marksOn(page);

  await openTable("/g/tictactoe/bot/1", page);
  expect(await marksOn(page)).toBe(marks);

  await page.context().setOffline(true);
  await playOn(page);
  await button(page, "Play again").press("Enter");
  await expect.poll(() => marksOn(page)).toBeLessThanOrEqual(1);
});

it("opens a saved table in one tab only", async () => {
  const page = await openTable("/g/tictactoe/bot");
  const other = await page.context().newPage();
  await other.goto(`${inject("builtUrl")}/g/tictactoe/bot`);
  await other.getByText("open in another tab").waitFor();
  await page.close();
  await button(other, "Try again").tap();
  await cells(other).first().waitFor();
});

it("lets two people pass one device on to the end of their game", async () => {
  const page = await openTable("/g/tictactoe/local/2");
  await playOn(page);
  await page.getByText("Same device").first().waitFor();
});
