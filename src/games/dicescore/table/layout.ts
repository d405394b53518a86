import { DICE } from "../card";

/** All lengths are in board units. */
export const TRAY = { width: 500, height: 146 };
export const DIE_SIZE = 76;
/** Vertical centre of the resting dice. */
export const DIE_Y = 62;

const SLOT = { left: 16, top: 16, pitch: 96, width: 84, height: 114 };

/** The touch target of a die. */
export function slotOf(place: number) {
  const { left, top, pitch, width, height } = SLOT;
  return { x: left + pitch * place, y: top, width, height };
}

export const dieX = (place: number) => slotOf(place).x + SLOT.width / 2;

/** The gaps between dice belong to the nearest die. */
export function dieAt({ x, y }: { x: number; y: number }): number | null {
  const place = Math.floor((x - SLOT.left + (SLOT.pitch - SLOT.width) / 2) / SLOT.pitch);
  const isInside = y >= 0 && y <= TRAY.height && place >= 0 && place < DICE;
  return isInside ? place : null;
}
