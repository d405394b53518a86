import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type { RunOptions } from "axe-core";
import type { Page } from "playwright-core";
import { expect } from "vitest";

declare const axe: typeof import("axe-core");

const SOURCE = createRequire(import.meta.url).resolve("axe-core/axe.min.js");

/** Zooming is disabled on purpose, because boards use two-finger gestures. */
export const SCREEN_RULES: RunOptions = {
  runOnly: ["wcag2a", "wcag2aa"],
  rules: { "meta-viewport": { enabled: false } },
};

/** Returns the accessibility violations on the page, each with its element. */
export async function barriersOn(page: Page, options: RunOptions = {}): Promise<string[]> {
  await expect.poll(() => page.evaluate(hasNoFadingText)).toBe(true);
  await page.evaluate(await readFile(SOURCE, "utf8"));
  return page.evaluate(async (chosen) => {
    const { violations } = await axe.run(chosen);
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  }, options);
}

/** Runs in the page. Text that is still fading in would fail the contrast check. */
function hasNoFadingText(): boolean {
  return document.getAnimations().every(({ playState, effect }) => {
    const isEndless = effect?.getComputedTiming().endTime === Number.POSITIVE_INFINITY;
    if (playState !== "running" || isEndless || !(effect instanceof KeyframeEffect)) return true;
    if (!effect.target?.textContent) return true;
    return effect.getKeyframes().every((frame) => !("opacity" in frame));
  });
}
