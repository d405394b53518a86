/*
 * Answers the requests for the list of live matches with made-up pages and checks that Back from a
 * watched match restores the filter, the loaded pages and the scroll position. The route notes
 * each request as filter and cursor, which shows whether the list was asked for again in the same
 * way.
 */
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { openPlayer } from "./players";

launchBrowser();

const PAGE = 12;

/**
 * Odd numbers are chess with two players, even ones Hokm with four, so `match(17)` is chess with
 * "Player 17-0" and "Player 17-1".
 */
const match = (n: number) => ({
  matchId: `match-${n}`,
  gameId: n % 2 ? "chess" : "hokm",
  startedAt: 1_700_000_000,
  reason: "public",
  spectators: n,
  players: Array.from({ length: n % 2 ? 2 : 4 }, (_, seat) => ({
    publicId: `p${n}x${seat}`,
    seat,
    name: `Player ${n}-${seat}`,
    avatar: "fox",
  })),
});

it("after watching a match, returns to the same position in the same list", async () => {
  const page = await openPlayer("Sara");
  const asked: string[] = [];
  await page.route(/\/api\/matches\/live\?/, (route) => {
    const query = new URL(route.request().url()).searchParams;
    asked.push(`${query.get("filter")} ${query.get("cursor")}`);
    const from = Number(query.get("cursor") ?? 0);
    const matches = Array.from({ length: PAGE }, (_, at) => match(from + at));
    // The cursor is the number of the next match: 0 leads to 12, 12 to 24, and 24 to null, which
    // ends the list after 36 matches.
    return route.fulfill({ json: { matches, cursor: from < 2 * PAGE ? `${from + PAGE}` : null } });
  });
  const button = (name: string | RegExp) => page.getByRole("button", { name }).first();

  await page.goto(`${inject("builtUrl")}/live`);
  await button(/^Watch Hokm/).waitFor();
  expect(await barriersOn(page, SCREEN_RULES)).toEqual([]);
  await button("Filter").tap();
  await page.getByRole("radio", { name: "Popular" }).tap();
  await page.getByRole("dialog").getByRole("button", { name: "Show games" }).tap();
  await button("More games").tap();

  // Match 17 is on the second page (12 to 23), so it exists only after "More games".
  const watched = button(/^Watch Chess: .*Player 17-0/);
  // Scrolled into view beforehand, because a tap on a button outside the screen would scroll by
  // itself and change the noted place.
  await watched.evaluate((element) => element.scrollIntoView({ block: "center" }));
  const place = await page.evaluate(() => window.scrollY);
  expect(place).toBeGreaterThan(1000);
  await watched.tap();
  await watched.waitFor({ state: "detached" });
  // Forgets the earlier requests, so the last check sees only those made after the match was
  // opened.
  asked.length = 0;

  await page.goBack();
  await watched.waitFor();
  await expect.poll(() => page.evaluate(() => window.scrollY)).toBe(place);
  await expect.poll(() => asked).toContain(`popular ${PAGE}`);
  await button("Clear filter").waitFor();
});
