import { allDiffer, listOf, where, whole } from "@/core/checks";
import type { RulesRandom } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import type { BallPosition } from "../cue/approach";
import { EIGHT, groupOf } from "./judgement";
import { poolTable } from "./poolTable";

/** Where the white waits for the break. */
const HEAD_SPOT: BallPosition = [0, 18000, 55000];
/** Where the foremost ball of the rack stands, and a ball that is put back. */
export const FOOT_SPOT = { x: 18000, y: 18000 };
const ROW_STEP = 1560;

/** Places in the rack: the eight in the middle, one ball of each kind in the back corners. */
const MIDDLE = 4;
const CORNERS = [10, 14] as const;

/** An order for the rack in which anything may stand anywhere, but for its middle and corners. */
export function shuffledRack(random: RulesRandom): number[] {
  const solids = random.shuffled([1, 2, 3, 4, 5, 6, 7]);
  const stripes = random.shuffled([9, 10, 11, 12, 13, 14, 15]);
  const corners = [solids.pop()!, stripes.pop()!];
  if (random.rollDie(2) !== 1) corners.reverse();
  const others = random.shuffled([...solids, ...stripes]);
  return Array.from({ length: poolTable.maxId }, (_, place) => {
    if (place === MIDDLE) return EIGHT;
    const corner = CORNERS.indexOf(place as (typeof CORNERS)[number]);
    return corner < 0 ? others.shift()! : corners[corner]!;
  });
}

export const isRackOrder = where(listOf(whole(1, 15), poolTable.maxId), (order) => {
  const [left, right] = CORNERS.map((place) => groupOf(order[place]!));
  return allDiffer(order) && order[MIDDLE] === EIGHT && left !== right;
});

/** The balls before a break, row by row from the foot spot. */
export function rackedBalls(order: readonly number[]): BallPosition[] {
  const racked: BallPosition[] = [HEAD_SPOT.slice() as BallPosition];
  for (let row = 0; row < 5; row += 1) {
    for (let place = 0; place <= row; place += 1) {
      const x = FOOT_SPOT.x + (2 * place - row) * poolTable.radius;
      racked.push([order[racked.length - 1]!, x, FOOT_SPOT.y - row * ROW_STEP]);
    }
  }
  return racked.sort(([one], [other]) => one - other);
}

/** Two different players who can be told apart. */
export const arePlayers = (players: readonly PlayerId[]) =>
  players.length === 2 && players.every(Number.isSafeInteger) && players[0] !== players[1];
