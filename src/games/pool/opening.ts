import { allDiffer, integer, listOf, where } from "@/core/checks";
import type { RulesRandom } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import type { BallPosition } from "../cue/tablePhysics";
import { EIGHT, groupOf } from "./judgement";
import { poolTable } from "./poolTable";

/** The cue ball's position before it is placed for the break. */
const HEAD_SPOT: BallPosition = [0, 18000, 55000];
/** The position of the rack's front ball, and of the eight when it returns to the table. */
export const FOOT_SPOT = { x: 18000, y: 18000 };
const ROW_STEP = 1560;

/**
 * Positions in the rack: the eight is in the middle, and the back corners have one solid and one
 * stripe.
 */
const MIDDLE = 4;
const CORNERS = [10, 14] as const;

/** A random order of the rack that fits these rules. */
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

export const isRackOrder = where(listOf(integer(1, 15), poolTable.maxId), (order) => {
  const [left, right] = CORNERS.map((place) => groupOf(order[place]!));
  return allDiffer(order) && order[MIDDLE] === EIGHT && left !== right;
});

/** The cue ball and the rack, sorted by id. */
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

export const arePlayers = (players: readonly PlayerId[]) =>
  players.length === 2 && players.every(Number.isSafeInteger) && players[0] !== players[1];
