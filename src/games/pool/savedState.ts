/*
 * Checks raw saved data and returns a pool state, or null if it doesn't hold together. The shared
 * fields are read first, because the pool checks need the player list; then the pool fields are
 * checked one by one. Finally they are compared with each other, as values that are valid alone
 * may contradict each other. The pocket check also serves the rules for called pockets.
 */
import {
  exactly,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { readShared } from "@/runtime/rules/readShared";
import type { PlayerId } from "@/runtime/rules/state";
import { ballPositions, endsInTime, shotFields } from "../cue/savedFields";
import { EIGHT, poolNextSteps, poolReasons } from "./judgement";
import { isRackOrder } from "./opening";
import { poolTable } from "./poolTable";
import { MAX_DRY, type PoolState, targetsOf } from "./state";

/** Returns null for a state that no game can reach. */
export function readPoolState(raw: unknown): PoolState | null {
  const saved = readShared<PoolState>(raw, { seats: 2, phases: ["place", "break", "play"] });
  if (!saved || !ownFields(saved.players)(saved)) return null;
  const { lastShot } = saved;
  const state = {
    ...saved,
    // Older saves have no called pocket.
    lastShot: lastShot && { ...lastShot, pocket: lastShot.pocket ?? null },
  };
  // The last shot can't be newer than the state. Without a shot, 0 passes for any count.
  const isInOrder = state.moveNumber <= state.moveSeq && (lastShot?.seq ?? 0) <= state.moveSeq;
  const fits = state.phase === "finished" ? isEnd(state) : isRunning(state);
  // `targets` is derived data, so it is computed again. The comparison as text also requires the
  // same order.
  const isSame = JSON.stringify(state.targets) === JSON.stringify(targetsOf(state));
  return isInOrder && fits && isSame ? state : null;
}

const areBalls = ballPositions(poolTable);
const SHOT = shotFields(poolTable);
export const isPocket = integer(0, poolTable.pockets.length - 1);

function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isShot = exactly({
    ...SHOT,
    shooter: isPlayer,
    seq: integer(1),
    first: nullOr(integer(1, poolTable.maxId)),
    next: oneOf(...poolNextSteps),
    reason: oneOf(...poolReasons),
    assigned: oneOf(null, 1, 2),
    pocket: optional(nullOr(isPocket)),
  });
  // The groups are either both open or one of each kind, never 1 for both players. `dry` ends one
  // below `MAX_DRY`, because reaching the limit racks the balls again and resets it.
  return fields({
    openingSeat: oneOf(0, 1),
    breaker: isPlayer,
    order: isRackOrder,
    balls: areBalls,
    groups: where(recordOf(players, oneOf(0, 1, 2)), (groups) =>
      ["0,0", "1,2", "2,1"].includes(players.map((player) => groups[player]).join()),
    ),
    breaking: isFlag,
    hand: oneOf("head", "any", null),
    dry: integer(0, MAX_DRY - 1),
    lastShot: nullOr(
      where(isShot, (shot) => {
        // These two verdicts depend on a call, so the pocket must be there; other shots may lack
        // it.
        const needsPocket = shot.reason === "called_eight" || shot.reason === "wrong_pocket";
        return endsInTime(shot) && (!needsPocket || isPocket(shot.pocket));
      }),
    ),
    endReason: oneOf("called_eight", "illegal_eight", "resign", null),
    targets: listOf(isCount),
  });
}

const has = ({ balls }: PoolState, ball: number) => balls.some(([id]) => id === ball);

function isRunning(state: PoolState): boolean {
  const { phase, turn, winner, breaking, hand, groups, lastShot, endReason } = state;
  const isOpen = Object.values(groups).every((group) => group === 0);
  if (turn === null || winner !== null || endReason !== null || !has(state, EIGHT)) return false;
  if (phase === "place" && hand === null) return false;
  // The cue ball may be missing only while it waits to be placed.
  if (phase !== "place" && !has(state, 0)) return false;
  // "any" may outlast the placement, since only the next shot clears `hand`.
  if (!breaking) return phase !== "break" && hand !== "head";
  // `hand` stays set until the break, because it limits where the cue ball may be.
  const isRack = phase !== "play" && hand === "head" && isOpen && has(state, 0);
  return isRack && (lastShot === null || lastShot.next === "rerack");
}

function isEnd(state: PoolState): boolean {
  const { turn, winner, endReason, lastShot, players } = state;
  if (turn !== null || !oneOf(...players)(winner)) return false;
  // A player can resign in any position, so the balls and the last shot prove nothing here.
  if (endReason === "resign") return true;
  if (endReason === null || !lastShot || has(state, EIGHT)) return false;
  const isCalled = endReason === "called_eight";
  // A called eight is won by the shooter, an illegal one by the opponent.
  return (
    lastShot.next === (isCalled ? "win" : "lose") && (lastShot.shooter === winner) === isCalled
  );
}
