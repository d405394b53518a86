/** In board units. */
export const ARENA = { width: 564, height: 400 };
export const PIECE_SIZE = 196;
/** Horizontal centres of the two stages, by seat; not mirrored in right-to-left languages. */
export const STAGE_X = [147, 417] as const;
export const PIECE_Y = 188;
export const RING_RADIUS = 0.62 * PIECE_SIZE;
export const FLOOR_Y = 294;
export const PLATE = { y: 350, height: 42 };
export const BADGE_SIZE = 76;
export const TAB = { y: 12, height: 34, textY: 29 };

export const SEATS = [
  { color: "#a97bff", dark: "#6a3fc8" },
  { color: "#ffc63d", dark: "#b5731a" },
] as const;
export const GOLD = "#ffc63d";
