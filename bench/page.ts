import { chromium } from "playwright-core";
import { startServers } from "../e2e/servers";
import { findBrowser } from "../scripts/browser.mjs";
import { type Download, measureDownloads } from "./downloads";
import { measureFirstTable } from "./firstTable";
import { measureIdleTable } from "./idleTable";
import { print } from "./print";

const kilobytes = (bytes: number) => `${(bytes / 1000).toFixed(1)} KB`;
const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
const seconds = (ms: number) => `${(ms / 1000).toFixed(2)} s`;
const compressed = ({ gzip, brotli }: Download) =>
  `${kilobytes(gzip)} gzip, ${kilobytes(brotli)} brotli`;

const { builtUrl, devUrl, close } = await startServers();
const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  const { library, table, engine } = await measureDownloads(browser, builtUrl);
  print("Compressed script", [
    ["until the library can be used", compressed(library)],
    ["more until a first table can be played", compressed(table)],
    ["the engine, shared by all tables", compressed(engine)],
  ]);

  const first = await measureFirstTable(browser, builtUrl);
  print("A table against a bot", [
    ["from the tap to the board, processor slowed 4×", seconds(first.openedMs)],
    ["memory after one visit", megabytes(first.firstBytes)],
    ["memory after twenty", megabytes(first.lastBytes)],
  ]);

  const idle = await measureIdleTable(await browser.newPage(), devUrl);
  print("Processor time of a minute at an idle table", [
    ["this application", seconds(idle.restingMs)],
    ["the engine's own loop", seconds(idle.engineLoopMs)],
  ]);
} finally {
  await browser.close();
  await close();
}
