import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";

export const BOARD = { width: 720, height: 800 };

/*
 * The coordinates of the tower: x = 0 is its axis, y = 0 the street, and negative y is up. The
 * camera converts them to board pixels.
 */

export const BASE = { width: 400, height: 86 };
export const STOREY = { width: 250, height: 80 };
export const STREET = { width: 2400, height: 152 };

/** Converts centimetres of the rules to these coordinates. */
export const toScene = (centimetres: number) => centimetres * 0.25;

/** The top edge of a floor. The lowest floor is 0. */
export const floorTopY = (floor: number) => -(BASE.height + STOREY.height * (floor + 1));

export const jointY = (floor: number) => floorTopY(floor - 1);

/** The top edge of the hanging floor above `floors` standing ones. */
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
