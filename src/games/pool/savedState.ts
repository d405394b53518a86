import type { RulesKit } from "@/runtime/rules/rulesKit";
import type { PlayerId } from "@/runtime/rules/state";
import type { BallPosition } from "../cue/approach";
import { trailsValid } from "../cue/recording";
import { EIGHT, type Group, poolNextSteps, poolReasons } from "./judgement";
import { isRackOrder } from "./opening";
import { poolTable } from "./poolTable";
import { MOST_DRY, type PoolShot, type PoolState, targetsOf } from "./state";

const isWhole = (value: unknown, least: number, most: number): value is number =>
  Number.isSafeInteger(value) && Number(value) >= least && Number(value) <= most;

const isOneOf = (value: unknown, known: readonly unknown[]) => known.includes(value);

const areDistinct = (values: readonly unknown[]) => new Set(values).size === values.length;

/** Reads a saved table; null for one that no game can have come to. */
export function readPoolState(
  raw: unknown,
  readShared: RulesKit<PoolState>["readShared"],
): PoolState | null {
  const saved = readShared(raw, { seats: 2, phases: ["place", "break", "play"] });
  if (!saved) return null;
  const { players, openingSeat, breaker, order, balls, groups, breaking, hand, dry } = saved;
  const isTable =
    isWhole(openingSeat, 0, 1) &&
    isOneOf(breaker, players) &&
    isRackOrder(order) &&
    areBalls(balls) &&
    areGroups(groups, players) &&
    typeof breaking === "boolean" &&
    isOneOf(hand, ["head", "any", null]) &&
    isWhole(dry, 0, MOST_DRY - 1) &&
    isOneOf(saved.endReason, ["called_eight", "illegal_eight", "resign", null]) &&
    isWhole(saved.moveSeq, 0, Number.MAX_SAFE_INTEGER) &&
    isWhole(saved.moveNumber, 0, saved.moveSeq) &&
    (saved.lastShot === null || isShot(saved.lastShot, players, saved.moveSeq));
  if (!isTable) return null;
  const state = saved as PoolState;
  if (state.lastShot) state.lastShot.pocket ??= null;
  const fits = state.phase === "finished" ? isEnd(state) : isRunning(state);
  const isSame = JSON.stringify(state.targets) === JSON.stringify(targetsOf(state));
  return fits && isSame ? state : null;
}

function areBalls(balls: unknown): balls is BallPosition[] {
  const beside = 2 * poolTable.radius;
  const isBall = (ball: unknown) =>
    Array.isArray(ball) &&
    ball.length === 3 &&
    isWhole(ball[0], 0, poolTable.maxId) &&
    isWhole(ball[1], -beside, poolTable.width + beside) &&
    isWhole(ball[2], -beside, poolTable.height + beside);
  return Array.isArray(balls) && balls.every(isBall) && areDistinct(balls.map(([id]) => id));
}

function areGroups(
  groups: unknown,
  players: readonly PlayerId[],
): groups is Record<PlayerId, Group> {
  if (typeof groups !== "object" || groups === null) return false;
  const held = players.map((player) => (groups as Record<PlayerId, unknown>)[player]);
  const pair = held.join();
  return Object.keys(groups).length === 2 && ["0,0", "1,2", "2,1"].includes(pair);
}

const SHOT_FIELDS =
  "shooter seq first rails pots ticks paths contacts pocket next reason assigned".split(" ");

function isShot(raw: unknown, players: readonly PlayerId[], moveSeq: number): raw is PoolShot {
  if (typeof raw !== "object" || raw === null) return false;
  const { contacts, pocket = null, ...shot } = raw as PoolShot;
  const isFallen = (pot: unknown) =>
    Array.isArray(pot) &&
    pot.length === 3 &&
    isWhole(pot[0], 0, poolTable.maxId) &&
    isWhole(pot[1], 0, 5) &&
    isWhole(pot[2], 1, shot.ticks);
  const isNamed = pocket !== null && isWhole(pocket, 0, 5);
  const needsName = isOneOf(shot.reason, ["called_eight", "wrong_pocket"]);
  return (
    Object.keys(raw).every((field) => SHOT_FIELDS.includes(field)) &&
    isOneOf(shot.shooter, players) &&
    isWhole(shot.seq, 1, moveSeq) &&
    isWhole(shot.ticks, 1, 900) &&
    (shot.first === null || isWhole(shot.first, 1, poolTable.maxId)) &&
    isOneOf(shot.next, poolNextSteps) &&
    isOneOf(shot.reason, poolReasons) &&
    isOneOf(shot.assigned, [null, 1, 2]) &&
    (isNamed || (pocket === null && !needsName)) &&
    Array.isArray(shot.rails) &&
    shot.rails.every((id) => isWhole(id, 0, poolTable.maxId)) &&
    areDistinct(shot.rails) &&
    Array.isArray(shot.pots) &&
    shot.pots.every(isFallen) &&
    areDistinct(shot.pots.map(([id]) => id)) &&
    trailsValid(shot.paths, contacts, shot.ticks, poolTable)
  );
}

const has = ({ balls }: PoolState, ball: number) => balls.some(([id]) => id === ball);

function isRunning(state: PoolState): boolean {
  const { phase, turn, winner, breaking, hand, groups, lastShot, endReason } = state;
  const isOpen = Object.values(groups).every((group) => group === 0);
  if (turn === null || winner !== null || endReason !== null || !has(state, EIGHT)) return false;
  if (phase === "place" && hand === null) return false;
  if (phase !== "place" && !has(state, 0)) return false;
  if (!breaking) return phase !== "break" && hand !== "head";
  // The white stays in hand until the break, so that the table knows where it may lie.
  const isRack = phase !== "play" && hand === "head" && isOpen && has(state, 0);
  return isRack && (lastShot === null || lastShot.next === "rerack");
}

function isEnd(state: PoolState): boolean {
  const { turn, winner, endReason, lastShot, players } = state;
  if (turn !== null || !isOneOf(winner, players)) return false;
  if (endReason === "resign") return true;
  if (endReason === null || !lastShot || has(state, EIGHT)) return false;
  const isCalled = endReason === "called_eight";
  return (
    lastShot.next === (isCalled ? "win" : "lose") && (lastShot.shooter === winner) === isCalled
  );
}
