import { chromium } from "playwright-core";
import { startServers } from "../e2e/servers";
import { findBrowser } from "../scripts/browser.mjs";
import { GAME_IDS } from "../src/catalog/games";
import { BUSY_GAMES, FRAME_LIMITS, measureFrames, TASK_LIMIT } from "./frames";
import { measureIdleScreens } from "./idleScreens";
import { measureOpenings, type Opening } from "./openings";
import { print } from "./print";

/* Measures what each game costs a cheap phone. Alone: npm run bench -- phone */

/** Milliseconds until a board can be used. */
const OPENING_LIMITS = { median: 1400, slowest: 2400 };
/** How many browsers play in parallel. Only for games whose frame times aren't reported. */
const AT_ONCE = 3;
/**
 * How often a game with too long a task is played again alone, because parallel browsers slow one
 * another down. The median counts.
 */
const REPEATS = 3;

const launch = () => chromium.launch({ executablePath: findBrowser() });
const within = (ms: number, limit: number) =>
  `${ms.toFixed(ms < 100 ? 1 : 0)} ms${ms > limit ? `, more than ${limit}` : ""}`;

const { builtUrl, close } = await startServers();
const browser = await launch();
try {
  const openings = await measureOpenings(browser, builtUrl);
  openings.sort((one, other) => one.ms - other.ms);
  const opening = ({ gameId, ms, workMs }: Opening, limit: number) =>
    `${within(ms, limit)}, of them ${workMs.toFixed(0)} of work (${gameId})`;
  print(`From the press to the board, ${openings.length} games, processor slowed 4×`, [
    ["the median one", opening(openings[openings.length >> 1]!, OPENING_LIMITS.median)],
    ["the slowest", opening(openings.at(-1)!, OPENING_LIMITS.slowest)],
  ]);

  const longest: [gameId: string, ms: number][] = [];
  const playInTurn = async (waiting: string[]) => {
    const own = await launch();
    try {
      for (let gameId = waiting.shift(); gameId; gameId = waiting.shift()) {
        const { count, median, p99, longestTask } = await measureFrames(own, builtUrl, gameId);
        longest.push([gameId, longestTask]);
        if (!(gameId in BUSY_GAMES)) continue;
        print(`Ten busy seconds of ${gameId}, processor slowed 4×: ${count} frames`, [
          ["script of half of all frames, at most", within(median, FRAME_LIMITS.median)],
          ["script of 99 of 100 frames, at most", within(p99, FRAME_LIMITS.p99)],
        ]);
      }
    } finally {
      await own.close();
    }
  };
  // These run in one browser: with others beside it, it would draw fewer frames with more script in
  // each.
  await playInTurn(Object.keys(BUSY_GAMES));
  const others = GAME_IDS.filter((gameId) => !(gameId in BUSY_GAMES));
  await Promise.all(Array.from({ length: AT_ONCE }, () => playInTurn(others)));
  for (const game of longest.filter(([, ms]) => ms > TASK_LIMIT)) {
    const repeats: number[] = [];
    while (repeats.length < REPEATS) {
      repeats.push((await measureFrames(browser, builtUrl, game[0])).longestTask);
    }
    game[1] = repeats.toSorted((one, other) => one - other)[REPEATS >> 1]!;
  }
  longest.sort(([, one], [, other]) => other - one);
  const long = longest.filter(([, ms], index) => index < 3 || ms > TASK_LIMIT);
  print(
    "The longest tasks of ten busy seconds, processor slowed 4×",
    long.map(([gameId, ms]) => [gameId, within(ms, TASK_LIMIT)]),
  );

  const { homeMs, libraryMs } = await measureIdleScreens(browser, builtUrl);
  print("Processor time of a minute at an idle screen", [
    ["home", `${homeMs.toFixed(0)} ms`],
    ["library", `${libraryMs.toFixed(0)} ms`],
  ]);
} finally {
  await browser.close();
  await close();
}
