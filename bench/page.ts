/*
 * Runs the page benchmarks one after another and prints each group of results as soon as it is
 * measured. The servers and one browser start first and are shared by all measurements, and the
 * `finally` block closes them even when a measurement throws. The three slow-connection figures
 * are medians of several runs, while the first table and the idle table are measured by one call
 * each.
 */
import { chromium } from "playwright-core";
import { startServers } from "../e2e/servers";
import { findBrowser } from "../scripts/browser.mjs";
import { type Download, measureDownloads } from "./downloads";
import { measureFirstTable } from "./firstTable";
import { measureIdleTable } from "./idleTable";
import { print } from "./print";
import { measureFirstVisit, measureGreeting, measureWayToBoard } from "./slowConnection";

const kilobytes = (bytes: number) => `${(bytes / 1000).toFixed(1)} KB`;
const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
const seconds = (ms: number) => `${(ms / 1000).toFixed(2)} s`;
const compressed = ({ gzip, brotli }: Download) =>
  `${kilobytes(gzip)} gzip, ${kilobytes(brotli)} brotli`;

/**
 * Odd, so that one run lies exactly in the middle.
 */
const RUNS = 5;

/** Returns the run with the median value of `of`. */
async function median<Run>(run: () => Promise<Run>, of: (result: Run) => number): Promise<Run> {
  const runs: Run[] = [];
  // Awaits each run before starting the next, since parallel runs would compete for the processor
  // and distort each other's times.
  for (let each = 0; each < RUNS; each++) runs.push(await run());
  // Sorts ascending and takes index 2 of 0 to 4: times of 9, 5, 7, 6 and 8 give the run with 7.
  return runs.sort((a, b) => of(a) - of(b))[Math.floor(RUNS / 2)]!;
}

const { builtUrl, devUrl, close } = await startServers();
const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  // Keeps a whole run instead of a median per figure, so the bytes printed below belong to the
  // same visit as the time.
  const visit = await median(
    () => measureFirstVisit(browser, builtUrl),
    ({ usableMs }) => usableMs,
  );
  const toBoard = await median(
    () => measureWayToBoard(browser, builtUrl),
    (ms) => ms,
  );
  print("A first visit: 400 kbit/s, 400 ms away, processor slowed 4×", [
    ["until the library can be used", seconds(visit.usableMs)],
    ...Object.entries(visit.bytes).map(([kind, size]): [string, string] => [
      `  of that, ${kind}`,
      kilobytes(size),
    ]),
    ["from starting a game, after 3 s on its page", seconds(toBoard)],
  ]);

  // Picks the run by its delay, the difference between both times, so the two come from the same
  // run.
  const greeting = await median(
    () => measureGreeting(browser, builtUrl),
    ({ playedMs, directMs }) => playedMs - directMs,
  );
  print("The landing page, on the same line", [
    ["until its headline and “Play” are there", seconds(greeting.shownMs)],
    ["from there into the application, pressed at once", seconds(greeting.playedMs)],
    ["  later than without the page", seconds(greeting.playedMs - greeting.directMs)],
  ]);

  const { table, engine } = measureDownloads();
  print("Compressed script", [
    ["from the first screen to a first table", compressed(table)],
    ["the engine, shared by all tables", compressed(engine)],
  ]);

  const first = await measureFirstTable(browser, builtUrl);
  print("A table against a bot", [
    ["from the tap to the board, processor slowed 4×", seconds(first.openedMs)],
    ["memory after one visit", megabytes(first.firstBytes)],
    ["memory after twenty", megabytes(first.lastBytes)],
  ]);

  // Uses the development server, unlike the measurements above. The page is never closed here; it
  // goes with the browser.
  const idle = await measureIdleTable(await browser.newPage(), devUrl);
  print("Processor time of a minute at an idle table", [
    ["this application", seconds(idle.restingMs)],
    ["the engine's own loop", seconds(idle.engineLoopMs)],
  ]);
} finally {
  await browser.close();
  await close();
}
