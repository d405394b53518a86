import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";

export const BOARD = { width: 720, height: 800 };

/*
 * The tower stands in a world of its own: x = 0 is its axis, y = 0 the street, and up is below 0. The
 * board looks at it through a camera.
 */

export const BASE = { width: 400, height: 86 };
export const STOREY = { width: 250, height: 80 };
export const STREET = { width: 2400, height: 152 };

/** A centimetre of the rules on the board. */
export const toScene = (centimetres: number) => centimetres * 0.25;

/** The upper edge of a floor, counted from the bottom. */
export const floorTopY = (floor: number) => -(BASE.height + STOREY.height * (floor + 1));

/** Where a floor touches what it stands on. */
export const jointY = (floor: number) => floorTopY(floor - 1);

/** The upper edge of the hanging floor, over so many standing ones. */
export const hangY = (floors: number) => jointY(floors) - 218;

const ink = (name: keyof typeof GAME_COLORS) => hexColorToInt(GAME_COLORS[name]);
export const SEATS = SEAT_PALETTE.slice(0, 2);
export const SEAT_INTS = SEATS.map(({ color }) => hexColorToInt(color));
export const COLORS = {
  danger: ink("danger"),
  sound: ink("action"),
  rail: ink("brass"),
  guide: ink("tileIvory"),
  ink: ink("frameShadow"),
  panel: ink("panel"),
} as const;
