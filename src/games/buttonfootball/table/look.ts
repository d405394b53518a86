import { mixColors } from "@/runtime/scene/mixColors";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";

const { boardDark, boardLight, panel, panelInner, frameShadow, tileIvory, textMid } = GAME_COLORS;
const [red, blue, green] = SEAT_PALETTE;

const mix = (from: string, to: string, percent: number) =>
  `#${mixColors(hexColorToInt(from), hexColorToInt(to), percent).toString(16).padStart(6, "0")}`;

/** Colours of the pitch. Brass marks selections, the seat colours mark the teams. */
export const PITCH_COLORS = {
  grass: mix(green.color, panelInner, 55),
  grassStripe: mix(green.color, panelInner, 45),
  chalk: mix(GAME_COLORS.textHi, tileIvory, 40),
  wood: mix(boardDark, panel, 54),
  woodLight: mix(boardDark, boardLight, 22),
  woodDark: mix(boardDark, frameShadow, 79),
  net: mix(tileIvory, textMid, 30),
  netShade: mix(mix(green.color, GAME_COLORS.lcdInk, 70), frameShadow, 40),
  band: panel,
  bandEdge: GAME_COLORS.frameInner,
  ink: frameShadow,
  text: GAME_COLORS.textHi,
  ballPatch: panelInner,
  brass: GAME_COLORS.brass,
  struck: mix(GAME_COLORS.brass, boardLight, 48),
  cancel: GAME_COLORS.danger,
  hot: mix(GAME_COLORS.brass, red.color, 45),
} as const;

/** The same colours as numbers, for the engine's shapes. */
export const INKS = Object.fromEntries(
  Object.entries(PITCH_COLORS).map(([name, color]) => [name, hexColorToInt(color)]),
) as Record<keyof typeof PITCH_COLORS, number>;

export const TEAMS = [red, blue] as const;
export const TEAM_INKS = TEAMS.map(({ color, dark, soft }) => ({
  color: hexColorToInt(color),
  dark: hexColorToInt(dark),
  soft: hexColorToInt(soft),
}));

/** The emblems of both teams, as paths in a box of 24 × 24: a bolt, and two slanted bars. */
export const TEAM_MARKS = [
  "M14 2 5 13.5h6L9 22l10-12h-6z",
  "M9.5 3h4L7 21H3zM17.5 3h4L15 21h-4z",
] as const;
