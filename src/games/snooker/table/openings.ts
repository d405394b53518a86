import { aimGuide } from "../../cue/table/aimGuide";
import type { OpeningSuggestion } from "../../cue/table/aiming";
import type { Place } from "../../cue/table/units";
import { aimOf } from "../../cue/tablePhysics";
import { isRed, snookerTable } from "../snookerTable";
import type { SnookerState } from "../state";

/** Good opening shots: where the cue ball starts, and the power. */
const OPENINGS: readonly (readonly [x: number, y: number, power: number])[] = [
  [13000, 58200, 95],
  [13200, 58200, 90],
  [13400, 57700, 95],
  [13400, 60000, 95],
  [13600, 59000, 90],
  [13800, 58300, 95],
  [13800, 60500, 95],
  [14000, 59900, 95],
  [14200, 58700, 90],
  [14400, 57900, 90],
  [14400, 61100, 90],
  [14600, 60000, 95],
  [14800, 60400, 90],
  [15200, 61600, 90],
  [17000, 60900, 95],
  [19000, 60500, 95],
  [20800, 58200, 95],
  [21200, 57700, 95],
  [21400, 58500, 95],
  [21600, 57400, 90],
  [21600, 60300, 95],
  [21800, 59200, 90],
  [22000, 58500, 95],
  [22200, 57400, 95],
  [22200, 60100, 95],
  [22400, 58500, 90],
  [22600, 57400, 95],
  [22600, 59800, 95],
  [22800, 58700, 90],
  [23000, 59600, 95],
];
/**
 * How far beside a red's centre an opening shot may aim, in ball diameters. Full contacts are tried
 * first.
 */
const CONTACTS = [0, -0.55, 0.55, -0.82, 0.82];

/** Whether this is the first shot of a frame. */
export const isOpening = ({ on, balls, lastShot }: SnookerState) =>
  on === "red" && balls.length === 13 && (lastShot === null || lastShot.reason === "stalemate");

export function snookerOpening(state: SnookerState, number: number): OpeningSuggestion | null {
  const { phase, hand } = state;
  if (phase !== "place" || hand !== "d" || !isOpening(state)) return null;
  const [x, y, power] = OPENINGS[number % OPENINGS.length]!;
  return { spot: [x, y], power };
}

/** An aim from this place that hits a red first. */
export function openingAim(state: SnookerState, from: Place): number | null {
  if (!isOpening(state)) return null;
  const reds = state.balls.filter(([id]) => isRed(id));
  const allowsFirst = (ids: readonly number[]) => ids.every((id) => state.targets.includes(id));
  for (const contact of CONTACTS) {
    for (const [, x, y] of reds) {
      const [dx, dy] = [x - from[0], y - from[1]];
      const aside = (contact * 2 * snookerTable.radius) / Math.hypot(dx, dy);
      const aim = aimOf(dx - dy * aside, dy + dx * aside);
      const { hit } = aimGuide(snookerTable, state.balls, from, aim, [], { allowsFirst });
      if (hit?.legal) return aim;
    }
  }
  return null;
}
