import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import type { MarkTable } from "./pages/markGame";
import type { OpenTable } from "./pages/table";

declare global {
  interface Window {
    openTable: OpenTable;
    table: MarkTable;
    /** What began and has not ended: listeners beyond the page's elements, and repeating timers. */
    alive: Map<string, number>;
  }
}

launchBrowser();

async function openFixture(): Promise<Page> {
  const page = await openPhone(`${inject("devUrl")}/e2e/pages/table.html`);
  await page.waitForFunction(() => window.openTable);
  return page;
}

async function sitDown(page: Page): Promise<void> {
  await page.evaluate(async () => {
    window.table = await window.openTable();
  });
  await page.waitForFunction(() => window.table.scene.frames > 2);
}

const marked = (page: Page) => page.evaluate(() => window.table.state?.marked);

it("plays by finger and by keyboard alone, and draws both", async () => {
  const page = await openFixture();
  await sitDown(page);
  const board = page.locator("canvas");
  const empty = await board.screenshot();
  const box = (await board.boundingBox())!;
  await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2);
  await expect.poll(() => marked(page)).toEqual([4]);

  await page.keyboard.press("Tab");
  for (const key of ["ArrowDown", "ArrowDown", "ArrowRight", "Enter"])
    await page.keyboard.press(key);
  await expect.poll(() => marked(page)).toEqual([4, 7]);
  await page.waitForTimeout(100);
  expect((await board.screenshot()).equals(empty)).toBe(false);
});

it("lets a board at rest nearly sleep, and wakes it within a frame", async () => {
  const page = await openFixture();
  await sitDown(page);
  await page.waitForTimeout(900);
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
  expect(await framesIn(1500)).toBeLessThanOrEqual(4);
  for (const wake of ["tween", "state", "press"]) {
    expect(await framesIn(250, wake), wake).toBeGreaterThan(5);
    await page.waitForTimeout(900);
  }
});

it("leaves nothing behind after twenty tables", async () => {
  const page = await openFixture();
  await page.evaluate(() => {
    const alive = new Map<string, number>();
    window.alive = alive;
    const count = (name: string, by: number) => alive.set(name, (alive.get(name) ?? 0) + by);
    for (const target of [window, document, document.body]) {
      const { addEventListener, removeEventListener } = target;
      const known = new Map<unknown, Set<string>>();
      target.addEventListener = (...args: Parameters<typeof addEventListener>) => {
        const types = known.get(args[1]) ?? new Set();
        if (!types.has(args[0])) count(args[0], 1);
        known.set(args[1], types.add(args[0]));
        addEventListener.apply(target, args);
      };
      target.removeEventListener = (...args: Parameters<typeof removeEventListener>) => {
        if (known.get(args[1])?.delete(args[0])) count(args[0], -1);
        removeEventListener.apply(target, args);
      };
    }
    const { setInterval: start, clearInterval: stop } = window;
    window.setInterval = ((...args: Parameters<typeof start>) => {
      count("interval", 1);
      return start(...args);
    }) as typeof start;
    window.clearInterval = (id) => {
      if (id !== undefined) count("interval", -1);
      stop(id);
    };
  });
  await page.evaluate(async () => {
    for (let round = 0; round < 20; round++) {
      const table = await window.openTable();
      // Some are left at once, some after their board has come to rest.
      await new Promise((resolve) => setTimeout(resolve, round % 5 === 0 ? 700 : 30));
      table.unmount();
    }
  });
  await page.waitForTimeout(300);
  const left = await page.evaluate(() => ({
    elements: document.querySelectorAll("canvas, .qeb-game").length,
    alive: [...window.alive].filter(([, count]) => count !== 0),
  }));
  expect(left).toEqual({ elements: 0, alive: [] });
});
