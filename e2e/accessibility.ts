import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type { RunOptions } from "axe-core";
import type { Page } from "playwright-core";

declare const axe: typeof import("axe-core");

const SOURCE = createRequire(import.meta.url).resolve("axe-core/axe.min.js");

/** The page doesn't zoom: on a board two fingers belong to the game. */
export const SCREEN_RULES: RunOptions = {
  runOnly: ["wcag2a", "wcag2aa"],
  rules: { "meta-viewport": { enabled: false } },
};

/** What on the page shuts players out, each with the element that it is about. */
export async function barriersOn(page: Page, options: RunOptions = {}): Promise<string[]> {
  await page.evaluate(await readFile(SOURCE, "utf8"));
  return page.evaluate(async (chosen) => {
    const { violations } = await axe.run(chosen);
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  }, options);
}
