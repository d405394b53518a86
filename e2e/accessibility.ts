import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type { RunOptions } from "axe-core";
import type { Page } from "playwright-core";
import { expect } from "vitest";

declare const axe: typeof import("axe-core");

const SOURCE = createRequire(import.meta.url).resolve("axe-core/axe.min.js");

/** The page doesn't zoom: on a board two fingers belong to the game. */
export const SCREEN_RULES: RunOptions = {
  runOnly: ["wcag2a", "wcag2aa"],
  rules: { "meta-viewport": { enabled: false } },
};

/** What on the page shuts players out, each with the element that it is about. */
export async function barriersOn(page: Page, options: RunOptions = {}): Promise<string[]> {
  await expect.poll(() => page.evaluate(fadesNothing)).toBe(true);
  await page.evaluate(await readFile(SOURCE, "utf8"));
  return page.evaluate(async (chosen) => {
    const { violations } = await axe.run(chosen);
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  }, options);
}

/** Text that is still fading in has too little contrast. Runs in the page. */
function fadesNothing(): boolean {
  return document.getAnimations().every(({ playState, effect }) => {
    const isEndless = effect?.getComputedTiming().endTime === Number.POSITIVE_INFINITY;
    if (playState !== "running" || isEndless || !(effect instanceof KeyframeEffect)) return true;
    return effect.getKeyframes().every((frame) => !("opacity" in frame));
  });
}
