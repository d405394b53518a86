// @vitest-environment happy-dom
import { readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { gameLoaders } from "@/catalog/loaders";
import { mixColors } from "@/runtime/scene/mixColors";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { hexColorToInt } from "@/runtime/tokens";

/**
 * The WCAG AA ratio for text of normal size.
 */
const MIN_CONTRAST = 4.5;
/** The brightest possible picture behind the table. */
const WHITE = 0xffffff;

/**
 * Both paths are relative to the working directory, so the tests have to run from the project
 * root.
 */
const tokens = readFileSync("src/ui/styles/tokens.css", "utf8");
const styles = readFileSync("src/match/shell/status/status.css", "utf8");

/**
 * Takes the first declaration of the token in the stylesheet. A missing token, or one whose value
 * isn't a six-digit hex colour, such as a var() reference, throws instead of giving a wrong
 * number.
 */
function token(name: string): number {
  const [, color] = tokens.match(new RegExp(`--ds-${name}: (#\\w{6});`)) ?? [];
  if (!color) throw new Error(`--ds-${name} is no plain colour`);
  return hexColorToInt(color);
}

/**
 * Relative luminance, from 0 for black to 1 for white. Each channel has to be made linear before
 * it is weighted, because sRGB values aren't proportional to light.
 */
function luminance(color: number): number {
  const [r, g, b] = [16, 8, 0].map((shift) => {
    const part = ((color >> shift) & 255) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}

/**
 * Sorting makes the order of the arguments irrelevant. The result runs from 1 for equal colours to
 * 21 for black and white: (1 + 0.05) / (0 + 0.05).
 */
function contrast(one: number, other: number): number {
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (light! + 0.05) / (dark! + 0.05);
}

/** All text colours of the line, except the default one of the page. */
function textColors(): number[] {
  // The first group is the rest of the selector. It serves below to leave out the emblem, which is
  // an icon and not text.
  const rules = styles.matchAll(/\.game-status([^{,]*)\{([^}]*)\}/g);
  return [...rules].flatMap(([, part, rule]) => {
    // Anchored to the start of a line, so that background-color and the like don't count as text
    // colours.
    const [, name] = rule!.match(/^\s*color: var\(--ds-([\w-]+)\)/m) ?? [];
    return name && !part!.startsWith("__emblem") && !part!.includes(" .game-status__emblem")
      ? [token(name)]
      : [];
  });
}

it("texts are readable on every seat's colour, on alerts and over pictures", async () => {
  // The share of the light is read from the stylesheet, so a change there also changes the grounds
  // tested here.
  const [, percent] =
    styles.match(/color-mix\(in srgb, var\(--status-light, transparent\) (\d+)%, [^;]*card/) ?? [];
  const light = Number(percent);
  const card = token("surface-card");
  const grounds: [string, number][] = [
    ["nobody's turn", mixColors(card, WHITE, light)],
    ["an alarm", mixColors(card, token("danger"), light)],
  ];
  // Seat colours belong to the games, so every game in the catalog is loaded and asked for its
  // own.
  for (const [gameId, load] of Object.entries(gameLoaders)) {
    const module = (await load()).default.createModule() as BaseGameModule;
    for (const color of module.shellConfig().seatColors) {
      grounds.push([`${gameId} ${color}`, mixColors(card, hexColorToInt(color), light)]);
    }
  }
  const texts = [token("ink-text"), ...textColors()];
  // Collects the failing grounds instead of stopping at the first, so that the failure names each
  // game and colour.
  const pale = grounds.filter(([, ground]) =>
    texts.some((text) => contrast(text, ground) < MIN_CONTRAST),
  );
  expect(pale).toEqual([]);
});
