import { fields, whole } from "@/core/checks";
import { AIM_COUNT } from "../rolling/aim";
import { TEAM_SIZE } from "./pitch";

/** Flicks point in so many directions. */
export const HEADING_STEPS = AIM_COUNT;
const POWERS = 100;
/** Every flick of a seat has a number below this one. */
export const FLICK_COUNT = TEAM_SIZE * HEADING_STEPS * POWERS;

export type FlickMove = {
  type: "flick";
  /** The disc, counted within its own side. */
  piece: number;
  aim: number;
  /** 1 to 100. */
  power: number;
};

export const encodeFlick = (piece: number, aim: number, power: number) =>
  (piece * HEADING_STEPS + aim) * POWERS + power - 1;

export const decodeFlick = (index: number): FlickMove => ({
  type: "flick",
  piece: Math.floor(index / (HEADING_STEPS * POWERS)),
  aim: Math.floor((index % (HEADING_STEPS * POWERS)) / POWERS),
  power: (index % POWERS) + 1,
});

/** What each flick tells. */
export const FLICK = {
  piece: whole(0, TEAM_SIZE - 1),
  aim: whole(0, HEADING_STEPS - 1),
  power: whole(1, POWERS),
};
export const isFlickMove = fields(FLICK);

/** A match ends with this flick, unless the scores are equal. */
const WHISTLE = 50;

/** How many flicks are left, once they can be counted on the fingers. */
export function flicksToWhistle(flicks: number): number | null {
  const left = WHISTLE - flicks;
  return left >= 1 && left <= 10 ? left : null;
}

/** Whether the next goal decides. */
export const isGoldenGoal = (flicks: number, [one, other]: readonly number[]) =>
  flicks >= WHISTLE && one === other;
