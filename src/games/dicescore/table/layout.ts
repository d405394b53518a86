import { DICE } from "../card";

/** The tray, in board units. */
export const TRAY = { width: 500, height: 146 };
export const DIE_SIZE = 76;
/** Where the dice rest; they leap up from there. */
export const DIE_Y = 62;

const SLOT = { left: 16, top: 16, pitch: 96, width: 84, height: 114 };

/** The place of a die: what a finger or the keyboard takes hold of. */
export function slotOf(place: number) {
  const { left, top, pitch, width, height } = SLOT;
  return { x: left + pitch * place, y: top, width, height };
}

export const dieX = (place: number) => slotOf(place).x + SLOT.width / 2;

/** The die under a point of the tray; the gaps between dice belong to the nearest one. */
export function dieAt({ x, y }: { x: number; y: number }): number | null {
  const place = Math.floor((x - SLOT.left + (SLOT.pitch - SLOT.width) / 2) / SLOT.pitch);
  const isInside = y >= 0 && y <= TRAY.height && place >= 0 && place < DICE;
  return isInside ? place : null;
}
