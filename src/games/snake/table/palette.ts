/*
 * Gives the scene its colours for each appearance. The ground and its lines are CSS strings
 * because they are painted on a canvas; the others are integers used to tint stamps. A new
 * appearance needs an entry here or the record doesn't compile.
 */
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { Appearance } from "../run";

const { lcdScreen, lcdInk, lcdGrid } = GAME_COLORS;

export interface Palette {
  /** CSS colour of the ground. */
  ground: string;
  /**
   * CSS colour with two hex digits of alpha appended: 38 is 56 of 255, about 22 percent, and 0e is
   * about 5 percent. The base must therefore be a six-digit hex colour.
   */
  lines: string;
  frame: number;
  wall: number;
  wallLight: number;
  body: number;
  head: number;
  shadow: number;
  /** Colour of the dot on each segment; null for plain segments. */
  dot: number | null;
  eye: number;
  /**
   * Null leaves out the pupil, so the eye is a plain dot.
   */
  pupil: number | null;
  bite: number;
  crash: number;
}

export const PALETTES: Readonly<Record<Appearance, Palette>> = {
  retro: {
    ground: lcdScreen,
    lines: `${lcdGrid}38`,
    frame: hexColorToInt(lcdInk),
    wall: hexColorToInt(lcdGrid),
    wallLight: hexColorToInt(lcdScreen),
    body: hexColorToInt(lcdInk),
    head: hexColorToInt(lcdInk),
    shadow: hexColorToInt(lcdGrid),
    dot: null,
    eye: hexColorToInt(lcdScreen),
    pupil: null,
    bite: hexColorToInt(lcdInk),
    crash: hexColorToInt(lcdInk),
  },
  color: {
    ground: GAME_COLORS.panel,
    lines: `${GAME_COLORS.textHi}0e`,
    frame: hexColorToInt(GAME_COLORS.action),
    wall: hexColorToInt(GAME_COLORS.tileEdge),
    wallLight: hexColorToInt(GAME_COLORS.tileIvory),
    body: hexColorToInt("#43bd8f"),
    head: hexColorToInt(GAME_COLORS.action),
    shadow: hexColorToInt(GAME_COLORS.frameShadow),
    dot: hexColorToInt("#b6f3d8"),
    eye: hexColorToInt(GAME_COLORS.textHi),
    pupil: hexColorToInt(GAME_COLORS.actionText),
    bite: hexColorToInt(GAME_COLORS.boardHighlight),
    crash: hexColorToInt(GAME_COLORS.danger),
  },
};
