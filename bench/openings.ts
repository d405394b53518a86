import type { Browser, BrowserContext, Page } from "playwright-core";
import { type CatalogEntry, gameCatalog } from "../src/catalog/games";
import { PHONE, SLOWED, timeFromTapTo } from "./firstTable";

/** Time from the press that opens a game's board until the board accepts input. */
export interface Opening {
  gameId: string;
  ms: number;
  /** Main-thread time within that, which other processes don't affect. */
  workMs: number;
}

const BOARD = ".qeb-game canvas:not([inert] *)";
/** A pause on the game's page, in which the table's files load. */
const READING_MS = 1000;

/** Opens the board of every game with all its files already cached. */
export async function measureOpenings(
  browser: Browser,
  builtUrl: string,
  games: readonly CatalogEntry[] = gameCatalog,
): Promise<Opening[]> {
  const openings: Opening[] = [];
  for (const { id, bot, players } of games) {
    const context = await browser.newContext(PHONE);
    try {
      const page = await context.newPage();
      const table = bot ? `bot/${players.min - 1}` : "solo";
      await page.goto(`${builtUrl}/g/${id}/${table}?lang=en`);
      await page.locator(BOARD).waitFor({ state: "attached" });
      await page.waitForTimeout(READING_MS);
      await page.goto(`${builtUrl}/g/${id}?lang=en`);
      openings.push({ gameId: id, ...(await openBoard(context, page, bot)) });
    } finally {
      await context.close();
    }
  }
  return openings;
}

async function openBoard(context: BrowserContext, page: Page, bot: boolean) {
  const session = await context.newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  const worked = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  };
  let start = page.getByRole("button", { name: bot ? ": Play with a bot" : ": Solo" });
  await start.waitFor();
  await page.waitForTimeout(READING_MS);
  if (bot) {
    await start.tap();
    start = page.getByRole("dialog").getByRole("button", { name: /^(Start|Continue|New)/ });
    start = start.first();
    await start.waitFor();
    await page.waitForTimeout(READING_MS);
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWED });
  const before = await worked();
  const opened = page.evaluate(timeFromTapTo, BOARD);
  await start.tap();
  const ms = await opened;
  return { ms, workMs: (await worked()) - before };
}
