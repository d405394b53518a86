/** The font of tables and of text drawn on canvases. */
export const GAME_FONT_FAMILY = "IRANYekanX, Vazirmatn, system-ui, sans-serif";

export const GAME_COLORS = {
  frameShadow: "#020307",
  frameOuter: "#151820",
  frameInner: "#262b35",
  lcdScreen: "#b5bd87",
  lcdInk: "#263b22",
  lcdGrid: "#7e8b55",
  brass: "#d7b978",
  surface: "#0d1522",
  panel: "#151c28",
  panelInner: "#0a101a",
  tileIvory: "#e8e3d8",
  tileEdge: "#aaa398",
  boardLight: "#ecd5ae",
  boardDark: "#ad7a4c",
  boardSage: "#d8e3d7",
  boardJade: "#678c86",
  boardTeal: "#508f91",
  boardHighlight: "#ffd46a",
  textHi: "#f6f8ff",
  textMid: "#c7cdd8",
  textLo: "#b8cbe7",
  danger: "#ff8fa3",
  action: "#65e1b1",
  actionEdge: "#268565",
  actionText: "#161a2c",
} as const;

export const TABLE_RADII = {
  card: "1.05rem",
  hud: "1.15rem",
  nav: "1.2rem",
  board: "1.85rem",
} as const;

/** CSS values; `milliseconds` converts the durations. */
export const MOTION_TOKENS = {
  fast: "140ms",
  base: "180ms",
  slow: "260ms",
  easeOut: "cubic-bezier(0.22, 1, 0.36, 1)",
  easeSettle: "cubic-bezier(0.34, 1.36, 0.64, 1)",
  noticeEnter: "220ms",
  noticeExit: "160ms",
  noticeHold: "3600ms",
  /** Chat bubbles over the table. */
  tableMessageHold: "8000ms",
  tableReactionHold: "6000ms",
  diceRoll: "620ms",
  diceLand: "320ms",
} as const;

export const AVATAR_COLORS = [
  "#7c4a2d",
  "#4fc3e8",
  "#e04f9d",
  "#f07a2a",
  "#a24bd1",
  "#e8d23a",
  "#8cc63f",
  "#5a3fc0",
] as const;

/** In seat order: red, blue, green, amber. */
export const SEAT_PALETTE = [
  { color: "#e0454f", dark: "#7e2830", soft: "#f6a0a6" },
  { color: "#4a63e0", dark: "#273a8f", soft: "#a7b4f4" },
  { color: "#1fab74", dark: "#125e3f", soft: "#7fe3b6" },
  { color: "#e6a828", dark: "#83601a", soft: "#f6d585" },
] as const;

export const seatColors = (): string[] => SEAT_PALETTE.map((seat) => seat.color);
export const seatDarkColors = (): string[] => SEAT_PALETTE.map((seat) => seat.dark);
/** Not used in this repository, but part of this module's public interface. */
export const seatSoftColors = (): string[] => SEAT_PALETTE.map((seat) => seat.soft);

export function hexColorToInt(color: string): number {
  return Number.parseInt(color.slice(1), 16);
}

export function milliseconds(duration: string): number {
  return Number.parseFloat(duration);
}
