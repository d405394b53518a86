import { fields, integer } from "@/core/checks";
import { AIM_COUNT } from "../rolling/aim";
import { TEAM_SIZE } from "./pitch";

export const HEADING_STEPS = AIM_COUNT;
const POWERS = 100;
/** The number of different flicks of a seat: `encodeFlick` returns 0 to `FLICK_COUNT - 1`. */
export const FLICK_COUNT = TEAM_SIZE * HEADING_STEPS * POWERS;

export type FlickMove = {
  type: "flick";
  /** The index of the disc within its team. */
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

export const FLICK = {
  piece: integer(0, TEAM_SIZE - 1),
  aim: integer(0, HEADING_STEPS - 1),
  power: integer(1, POWERS),
};
export const isFlickMove = fields(FLICK);

/** After this many flicks, the leading player wins. If the score is tied, the next goal decides. */
export const WHISTLE = 50;

/** The number of flicks left, from the last ten on. Null before that. */
export function flicksToWhistle(flicks: number): number | null {
  const left = WHISTLE - flicks;
  return left >= 1 && left <= 10 ? left : null;
}

/** Whether the next goal wins the match. */
export const isGoldenGoal = (flicks: number, [one, other]: readonly number[]) =>
  flicks >= WHISTLE && one === other;
