import sharp from "sharp";
import { afterAll, expect, inject, it } from "vitest";
import { hasWebKit } from "../scripts/browser.mjs";
import { type CatalogEntry, gameCatalog } from "../src/catalog/games";
import { DEVICE_PROFILES } from "../src/device/profiles";
import { type Point, startWebKit, type WebKitPhone } from "./webkit";

const PHONES = 4;
const TRIES = 3;
const PATIENCE_MS = 40_000;
const LOOK_AGAIN_MS = 100;

/** Parts around the board; there must be at least two of each. */
const TABLE_FRAME = [".game-seat", ".game-action"];
const SOLO_FRAME = [".ds-header-control"];
const BOARD = ".qeb-game canvas";
/** Minimum standard deviation of the pixels on a board that isn't empty. */
const PICTURE_DEVIATION = 4;

const phones: Promise<WebKitPhone>[] = [];
afterAll(async () => {
  for (const phone of await Promise.all(phones)) phone.close();
});

it.skipIf(!hasWebKit())("every game can be played in WebKit, the engine of iPhones", async () => {
  const left = [...gameCatalog];
  const doubtful: CatalogEntry[] = [];
  async function playNext(phone: WebKitPhone): Promise<void> {
    for (let game = left.shift(); game; game = left.shift()) {
      if ((await faultsOf(phone, game)).length > 0) doubtful.push(game);
    }
  }
  for (let count = 0; count < PHONES; count++) phones.push(startWebKit());
  await Promise.all(phones.map(async (phone) => playNext(await phone)));
  // A busy machine can cause failures too, so these games are tried again one at a time.
  const alone = await phones[0]!;
  for (const game of doubtful) expect(await faultsOf(alone, game), game.id).toEqual([]);
});

async function faultsOf(phone: WebKitPhone, game: CatalogEntry): Promise<string[]> {
  for (let left = TRIES - 1; ; left--) {
    try {
      return await play(phone, game);
    } catch (error) {
      // The next attempt opens a new window, because windows sometimes stop responding.
      if (left === 0) return [String(error)];
    }
  }
}

/** Opens a table, checks its layout, and presses random places until a move was accepted. */
async function play(phone: WebKitPhone, { id, bot }: CatalogEntry): Promise<string[]> {
  const bots = (DEVICE_PROFILES[id]?.botSeatCounts[0] ?? 1) - 1;
  const table = bot ? `bot/${bots}/easy` : "solo";
  await phone.open(`${inject("builtUrl")}/g/${id}/${table}?lang=en`);
  await phone.evaluate(noteErrors);
  const until = Date.now() + PATIENCE_MS;
  const wait = () => new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS));

  let unseen = ["no table"];
  while (unseen.length > 0) {
    if (Date.now() > until) return unseen;
    await wait();
    unseen = await phone.evaluate(findUnseen, BOARD, bot ? TABLE_FRAME : SOLO_FRAME);
  }
  while (!(await phone.evaluate(hasMoved))) {
    if (Date.now() > until) return ["no move was accepted"];
    const points = await phone.evaluate(findPressable, BOARD);
    if (points.length > 0) await phone.press(points);
    await wait();
  }
  const errors = await phone.evaluate(() => window.faults);
  return (await showsPicture(phone)) ? errors : [...errors, "an empty board"];
}

async function showsPicture(phone: WebKitPhone): Promise<boolean> {
  const box = await phone.evaluate((selector) => {
    const { left, top, width, height } = document.querySelector(selector)!.getBoundingClientRect();
    const [x, y] = [Math.max(0, Math.ceil(left)), Math.max(0, Math.ceil(top))];
    const right = Math.min(innerWidth, Math.floor(left + width));
    const bottom = Math.min(innerHeight, Math.floor(top + height));
    return { left: x, top: y, width: right - x, height: bottom - y };
  }, BOARD);
  const picture = await sharp(await phone.screenshot())
    .extract(box)
    .toBuffer();
  const { channels } = await sharp(picture).stats();
  return channels.some(({ stdev }) => stdev > PICTURE_DEVIATION);
}

/* The functions below run in the page. */

declare global {
  interface Window {
    faults: string[];
  }
}

function noteErrors(): void {
  window.faults = [];
  // Events without an error are only warnings about `ResizeObserver` loops.
  addEventListener(
    "error",
    ({ error }) => error && window.faults.push(String(error.stack ?? error)),
  );
  addEventListener("unhandledrejection", ({ reason }) => window.faults.push(String(reason)));
}

/** Returns the parts of the table that are missing, too small or off screen. */
function findUnseen(board: string, frame: string[]): string[] {
  const isInSight = (element: Element, leastWidth: number, leastHeight: number) => {
    const { left, top, right, bottom, width, height } = element.getBoundingClientRect();
    const isInside = left > -1 && top > -1 && right < innerWidth + 1 && bottom < innerHeight + 1;
    return isInside && width >= leastWidth && height >= leastHeight;
  };
  const canvas = document.querySelector(board);
  return [
    ...(document.querySelector(".qeb-old-browser")!.checkVisibility() ? ["a current browser"] : []),
    ...(canvas && isInSight(canvas, 180, 90) ? [] : [board]),
    ...frame.filter((selector) => {
      const parts = [...document.querySelectorAll(selector)];
      return parts.filter((part) => isInSight(part, 20, 20)).length < 2;
    }),
  ];
}

function hasMoved(): boolean {
  return /"tab_move"/.test(sessionStorage["tarnivo.journey.v1"]);
}

/**
 * Chooses one or two points to press. The second one is often near the first, because most moves go
 * to a neighbouring cell.
 */
function findPressable(board: string): Point[] {
  const any = <Item>(items: Item[]) => items[Math.floor(Math.random() * items.length)];
  const anyOf = (kinds: Point[][]) => any(any(kinds.filter(({ length }) => length > 0)) ?? []);
  const middleOf = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return { x: left + width / 2, y: top + height / 2 };
  };
  const dialog = document.querySelector("[role=dialog]");
  const live = [
    ...(dialog ?? document.querySelector(".qeb-game")!).querySelectorAll(
      "button:not(:disabled, [aria-disabled=true])",
    ),
  ];
  const pointsOf = (selector: string) =>
    live.filter((each) => each.matches(selector)).map(middleOf);
  const isInReach = ({ x, y }: Point) => !!document.elementFromPoint(x, y)?.closest("button");
  // A button that has to be pressed twice waits for its second press.
  const armed = pointsOf("[data-armed]").filter(isInReach);
  if (armed.length > 0) return [armed[0]!];
  const cells = pointsOf(".qeb-target");
  const buttons = pointsOf(":not(.qeb-target)").filter(isInReach);
  // The main button leads to the next step in most games.
  const main = pointsOf(".qeb-btn--primary").filter(isInReach);
  if (cells.length === 0 && !dialog) {
    const { left, top, width, height } = document.querySelector(board)!.getBoundingClientRect();
    cells.push({ x: left + Math.random() * width, y: top + Math.random() * height });
  }
  const from = anyOf([cells, buttons, main]);
  if (!from) return [];
  // The first press may close the dialog.
  if (dialog) return [from];
  const distance = ({ x, y }: Point) => Math.hypot(x - from.x, y - from.y);
  const near = cells.filter((cell) => cell !== from).sort((a, b) => distance(a) - distance(b));
  return [from, anyOf([near.slice(0, 4), cells, buttons, main])!];
}
