import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { fetchedAhead, launchBrowser, openPhone } from "./browser";
import { emptyCells, marksOn } from "./tictactoe";

declare global {
  interface Window {
    timers: Set<unknown>;
  }
}

launchBrowser();

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const cells = (page: Page) => page.getByRole("button", { name: /^Row \d, column \d/ });

async function openTable(path: string, page?: Page): Promise<Page> {
  const address = `${inject("builtUrl")}${path}?lang=en`;
  const shown = page ?? (await openPhone(address));
  if (page) await page.goto(address);
  await cells(shown).first().waitFor();
  return shown;
}

/** Plays one move and waits for the bot's answer. Returns the number of marks. */
async function playMark(page: Page): Promise<number> {
  const turn = page.getByText("Your turn", { exact: false }).first();
  await turn.waitFor();
  // Includes the bot's first mark, if it began.
  const marks = (await marksOn(page))! + 2;
  await emptyCells(page).first().press("Enter");
  await expect.poll(() => marksOn(page)).toBe(marks);
  await turn.waitFor();
  return marks;
}

/** Closes a tab and waits until the browser has released the lock on its table. */
async function closeTab(tab: Page, other: Page): Promise<void> {
  await tab.close();
  const held = async () => (await navigator.locks.query()).held;
  await expect.poll(() => other.evaluate(held)).toEqual([]);
}

/**
 * Keeps pressing the first empty cell until the game is over. Presses out of turn have no effect.
 */
async function playOn(page: Page): Promise<void> {
  const again = button(page, "Play again");
  while (!(await again.isVisible())) {
    await emptyCells(page)
      .first()
      .press("Enter", { timeout: 2000 })
      .catch(() => {});
    await page.waitForTimeout(100);
  }
}

it("a game against a bot survives a reload and works offline, up to its rematch", async () => {
  const page = await openTable("/g/tictactoe/bot/1/easy");
  const marks = await playMark(page);

  await openTable("/g/tictactoe/bot/1", page);
  await expect.poll(() => marksOn(page)).toBe(marks);

  // The code for the end of a game loads after the board.
  await fetchedAhead(page);
  await page.context().setOffline(true);
  await playOn(page);
  const complaints: string[] = [];
  page.on("console", (message) => complaints.push(message.text()));
  await button(page, "Play again").press("Enter");
  await expect.poll(() => marksOn(page)).toBeLessThanOrEqual(1);
  await playMark(page);
  // A bot that couldn't be loaded would still move, but without thinking, and log a warning.
  expect(complaints.filter((text) => text.includes("[local-bot]"))).toEqual([]);
});

it("switches to the language that was selected in another tab", async () => {
  const page = await openTable("/g/tictactoe/bot/1/easy");
  const marks = await playMark(page);

  const other = await page.context().newPage();
  await other.goto(`${inject("builtUrl")}/games`);
  await other.evaluate(() => {
    const appearance = { locale: "fa" };
    localStorage.setItem("tarnivo.settings", JSON.stringify({ appearance }));
  });
  await expect.poll(() => cells(page).count()).toBe(0);
  const marked = page.getByRole("button", { name: /^ردیف .*(ضربدر|دایره)$/ });
  await expect.poll(() => marked.count()).toBe(marks);
  await button(page, "راهنما").waitFor();
});

it("opens a saved table in one tab only", async () => {
  const page = await openTable("/g/tictactoe/bot");
  const other = await page.context().newPage();
  await other.goto(`${inject("builtUrl")}/g/tictactoe/bot`);
  await other.getByText("open in another tab").waitFor();
  await closeTab(page, other);
  await button(other, "Try again").tap();
  await cells(other).first().waitFor();
});

it("a new game doesn't replace one that was continued elsewhere meanwhile", async () => {
  const table = await openTable("/g/tictactoe/bot/1/easy");
  const page = await table.context().newPage();
  await page.goto(`${inject("builtUrl")}/g/tictactoe?lang=en`);
  await button(page, /Play with a bot/).tap();
  await button(page, /^New game/).tap();

  await table.bringToFront();
  const marks = await playMark(table);
  await closeTab(table, page);

  await button(page, "New game").tap();
  await page.getByText("open in another tab").waitFor();
  await button(page, "Try again").tap();
  await cells(page).first().waitFor();
  await expect.poll(() => marksOn(page)).toBe(marks);
});

it("asks before leaving a game that couldn't be saved", async () => {
  const page = await openPhone("about:blank");
  await page.addInitScript(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException("", "QuotaExceededError");
    };
  });
  await openTable("/g/tictactoe/bot/1/easy", page);
  await page.getByText("Your turn", { exact: false }).first().waitFor();
  await emptyCells(page).first().press("Enter");
  await fetchedAhead(page);

  const question = page.getByRole("dialog", { name: "Leave game" });
  await page.evaluate(() => history.back());
  await question.getByRole("button", { name: "Cancel" }).tap();
  await question.waitFor({ state: "hidden" });
  await button(page, "Back").tap();
  await question.getByRole("button", { name: "Leave game" }).tap();
  await page.getByRole("navigation").waitFor();
});

it("Back closes guide and result before it leaves the table", async () => {
  const page = await openTable("/g/tictactoe/bot/1/easy");
  await page.getByText("Your turn", { exact: false }).first().waitFor();
  await fetchedAhead(page);
  await button(page, "Game guide").tap();
  const guide = button(page, /^Got it/);
  await guide.waitFor();
  await page.goBack();
  await guide.waitFor({ state: "hidden" });

  await playOn(page);
  await page.goBack();
  await button(page, "Show results").waitFor();
  await expect.poll(() => page.evaluate(() => history.state)).toBe("tarnivo.front");
  await page.goBack();
  await cells(page).first().waitFor({ state: "hidden" });
});

it("two people can share a device until the end of their game", async () => {
  const page = await openTable("/g/tictactoe/local/2");
  await playOn(page);
  await page.getByText("Same device").first().waitFor();
});

it("ten bot tables leave no canvas, element, listener, timer or worker behind, even with an open guide", async () => {
  const tables = 10;
  const page = await openTable("/g/tictactoe/bot/1/easy");
  // Loaded once for all tables and kept, so it must not count as a leak.
  await fetchedAhead(page);
  await button(page, "Back").tap();
  await throughTheList(page);
  await page.evaluate(watchTimers);
  const before = await holdingsOf(page);
  for (let table = 0; table < tables; table++) {
    await button(page, /Play with a bot/).tap();
    await button(page, /^(Continue|New game)/).tap();
    await cells(page).first().press("Enter");
    await expect.poll(() => page.workers().length).toBe(1);
    // Leaves some tables while the bot is thinking, others after the board has come to rest.
    if (table % 3 === 0) await page.waitForTimeout(1200);
    await button(page, "Game guide").tap();
    await button(page, /^Got it/).waitFor();
    // Clicks through the sheet that covers the button, as an invitation that opens another screen
    // would.
    await page
      .getByRole("button", { name: "Back", exact: true, includeHidden: true })
      .last()
      .dispatchEvent("click");
    await throughTheList(page);
  }
  // A bot worker is kept for a while in case of a rematch.
  await expect.poll(() => page.workers().length, { timeout: 10_000 }).toBe(0);
  await expect.poll(() => page.locator("canvas, .qeb-game").count()).toBe(0);
  const leaks = async () => {
    const now = await holdingsOf(page);
    return Object.entries(before).filter(([kind, count]) => now[kind]! - count >= tables);
  };
  await expect.poll(leaks, { timeout: 20_000 }).toEqual([]);
});

/** Goes from the game's page to the list of games, and back to the game. */
async function throughTheList(page: Page): Promise<void> {
  await button(page, /Play with a bot/).waitFor();
  await button(page, "Back").tap();
  await page.locator(".ds-library__item[data-place=tictactoe] .ds-library-game__row").tap();
  await button(page, /Play with a bot/).waitFor();
}

/** Counts DOM nodes, listeners and timers after a garbage collection. */
async function holdingsOf(page: Page): Promise<Record<string, number>> {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable");
  await session.send("HeapProfiler.collectGarbage");
  const { metrics } = await session.send("Performance.getMetrics");
  const counted = metrics.filter(({ name }) => ["Nodes", "JSEventListeners"].includes(name));
  const timers = await page.evaluate(() => window.timers.size);
  return { ...Object.fromEntries(counted.map(({ name, value }) => [name, value])), timers };
}

/** Runs in the page: collects active timers in `window.timers`. */
function watchTimers(): void {
  window.timers = new Set();
  const { setTimeout: wait, setInterval: repeat, clearTimeout: end } = window;
  const keep = (id: number) => {
    window.timers.add(id);
    return id;
  };
  const forget = (id: number | undefined) => {
    window.timers.delete(id);
    end(id);
  };
  const waitKept = (action: () => void, ms?: number) => {
    const id = wait(() => {
      window.timers.delete(id);
      action();
    }, ms);
    return keep(id);
  };
  const repeatKept = (action: () => void, ms?: number) => keep(repeat(action, ms));
  Object.assign(window, {
    setTimeout: waitKept,
    clearTimeout: forget,
    setInterval: repeatKept,
    clearInterval: forget,
  });
}
