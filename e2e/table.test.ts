/*
 * Tests the drawing and the controls of a board with nine cells on a test page of the development
 * server. `openFixture` loads the page and waits for its `openTable` function; `sitDown` calls
 * that and keeps the result in `window.table`, where the tests read the state and the scene.
 * Anything that should affect how the board opens, such as styles or replaced sound files, has to
 * be set between these two calls. What is drawn on the canvas is checked by comparing small
 * screenshots.
 */
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import type { MarkTable } from "./pages/markGame";
import type { OpenTable } from "./pages/table";

/**
 * Types for the values shared with the page: the test page provides `openTable`, while `table` is
 * missing until `sitDown` has run.
 */
declare global {
  interface Window {
    openTable: OpenTable;
    table: MarkTable;
  }
}

launchBrowser();

async function openFixture(options?: BrowserContextOptions): Promise<Page> {
  const page = await openPhone(`${inject("devUrl")}/e2e/pages/table.html`, options);
  await page.waitForFunction(() => window.openTable);
  return page;
}

async function sitDown(page: Page): Promise<void> {
  await page.evaluate(async () => {
    window.table = await window.openTable();
  });
  // Waits until some frames have been drawn, so that screenshots don't catch an empty canvas.
  await page.waitForFunction(() => window.table.scene.frames > 2);
}

const marked = (page: Page) => page.evaluate(() => window.table.state?.marked);

it("a table can be played by touch and by keyboard alone", async () => {
  const page = await openFixture();
  await sitDown(page);
  const box = (await page.locator("canvas").boundingBox())!;
  /** The middle of a cell, away from the focus ring. */
  const middleOf = (cell: number) => ({
    x: box.x + (((cell % 3) + 0.5) * box.width) / 3,
    y: box.y + ((Math.floor(cell / 3) + 0.5) * box.height) / 3,
  });
  const pictureOf = (cell: number) =>
    page.screenshot({ clip: { ...middleOf(cell), width: 9, height: 9 } });
  // Pictures of the two cells before any move, in the order in which they are compared at the end.
  const empty = [await pictureOf(4), await pictureOf(7)];

  // Cell 4 is in column 4 % 3 = 1 and row 1, so the tap lands at half the width and half the
  // height of the canvas.
  const { x, y } = middleOf(4);
  await page.touchscreen.tap(x, y);
  await expect.poll(() => marked(page)).toEqual([4]);
  await page.keyboard.press("Tab");
  // From the first cell, the arrows lead over 3 and 6 to 7, which Enter marks.
  for (const key of ["ArrowDown", "ArrowDown", "ArrowRight", "Enter"])
    await page.keyboard.press(key);
  await expect.poll(() => marked(page)).toEqual([4, 7]);
  for (const [index, cell] of [4, 7].entries()) {
    await expect.poll(async () => (await pictureOf(cell)).equals(empty[index]!)).toBe(false);
  }
});

it("draws all sides of an outline on screens with a high pixel density", async () => {
  const page = await openFixture({ deviceScaleFactor: 3 });
  await sitDown(page);
  const box = (await page.locator("canvas").boundingBox())!;
  // The middle of the top, right, bottom and left side, as fractions of the canvas. They match the
  // corners at 0.2 and 0.8 below, although the scene and the page may measure in different units.
  const sides = [
    [0.5, 0.2],
    [0.8, 0.5],
    [0.5, 0.8],
    [0.2, 0.5],
  ] as const;
  const picturesOf = () =>
    Promise.all(
      sides.map(([x, y]) =>
        page.screenshot({
          clip: { x: box.x + x * box.width, y: box.y + y * box.height, width: 2, height: 2 },
        }),
      ),
    );
  const before = await picturesOf();
  await page.evaluate(() => {
    const { add, scale, game } = window.table.scene;
    const [near, far] = [0.2 * scale.width, 0.8 * scale.width];
    const corners = [
      [near, near],
      [far, near],
      [far, far],
      [near, far],
    ].map(([x, y]) => ({ x, y }) as never);
    // The corners describe three sides; the left one is drawn only because the shape is closed.
    add.graphics().lineStyle(14, 0xffffff).strokePoints(corners, true, true);
    return new Promise((drawn) => game.events.once("postrender", drawn));
  });
  // Keeps the pictures that didn't change, so an empty list means that all four sides were drawn.
  const same = async () =>
    (await picturesOf()).filter((picture, side) => picture.equals(before[side]!));
  await expect.poll(same).toEqual([]);
});

it("a board that is shown small has a small canvas", async () => {
  const page = await openFixture();
  // Applied before the board opens, so that it starts out at the small size.
  await page.addStyleTag({ content: "#table { height: 120px !important }" });
  await sitDown(page);
  const pixels = await page
    .locator("canvas")
    .evaluate((canvas: HTMLCanvasElement) => [canvas.width, canvas.clientWidth * devicePixelRatio]);
  // Compares the canvas's own pixels with the device pixels it covers. Fewer would look blurred,
  // and twice as many or more would be wasted drawing.
  expect(pixels[0]).toBeGreaterThanOrEqual(pixels[1]!);
  expect(pixels[0]).toBeLessThan(2 * pixels[1]!);
});

it("a board opens even if its sounds are broken or never load", async () => {
  const page = await openFixture();
  await page.route("**/mark.wav", (route) => route.fulfill({ body: "no sound" }));
  // This handler never answers, so the request stays pending, unlike the other sound, which
  // arrives but can't be decoded.
  await page.route("**/win.wav", () => {});
  await sitDown(page);
  await expect.poll(() => page.evaluate(() => window.table.scene.isReady)).toBe(true);
});

it("a board without motion draws few frames, and wakes within one frame", async () => {
  const page = await openFixture();
  await sitDown(page);
  // Counts the frames drawn in the given time, after an optional trigger. "state" applies the
  // current state again, so the board has to wake even though nothing in it differs.
  const framesIn = (ms: number, wake?: string) =>
    page.evaluate(
      async ([time, name]) => {
        const { scene } = window.table;
        const before = scene.frames;
        if (name === "tween") scene.tweens.add({ targets: {}, x: 1, duration: 100 });
        if (name === "state") scene.applyState(window.table.state!);
        if (name === "press")
          document.querySelector("canvas")!.dispatchEvent(new Event("pointerdown"));
        await new Promise((resolve) => setTimeout(resolve, time as number));
        return scene.frames - before;
      },
      [ms, wake ?? ""] as const,
    );
  for (const wake of ["tween", "state", "press"]) {
    // The board must be at rest before each trigger; otherwise frames left over from the previous
    // one would count as waking.
    await expect.poll(() => framesIn(1500)).toBeLessThanOrEqual(4);
    // A resting board draws at most one frame in this time. An active one draws 15, but fewer on a
    // busy machine, so this is repeated.
    await expect.poll(() => framesIn(250, wake), { message: wake }).toBeGreaterThan(2);
  }
});
