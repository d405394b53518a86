import { readShared } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { CHECKERS, diceToPlay, POINTS } from "./board";
import {
  type BackgammonState,
  CUBE_CAP,
  type Cube,
  type DicePair,
  MOST_OPENING_ROLLS,
  WIN_FACTORS,
  winTypeOf,
  withDerived,
} from "./state";

/** Reads a stored or received game; null when it could not have come about by the rules. */
export function readBackgammon(raw: unknown): BackgammonState | null {
  const saved = readShared<BackgammonState>(raw, { seats: 2, phases: ["roll", "move", "double"] });
  if (!saved || !hasShape(saved)) return null;
  const { players, turn, phase, openingRoll, dice, remainingDice, moveSeq, moveNumber } = saved;
  const { lastMove, lastRoll, points, bar, borneOff, cube } = saved;
  const { winner, winType, endReason, score } = saved;
  const state = withDerived({
    players,
    turn,
    phase,
    openingRoll,
    dice,
    remainingDice,
    moveSeq,
    moveNumber,
    lastMove,
    lastRoll,
    points,
    bar,
    borneOff,
    cube,
    winner,
    winType,
    endReason,
    score,
  });
  return isConsistent(state) && endFits(state) ? state : null;
}

function hasShape(saved: object): saved is BackgammonState {
  const state = saved as BackgammonState;
  const { players, openingRoll, lastMove, lastRoll, cube, winner, winType, endReason } = state;
  const isPlayer = (id: unknown): id is PlayerId => players.includes(id as PlayerId);
  const isPlayerOrNull = (id: unknown) => id === null || isPlayer(id);
  const countsAll = (counts: unknown) =>
    isRecord(counts) && players.every((id) => isCount(counts[id], CHECKERS));
  return (
    isRecord(openingRoll) &&
    isRoll(openingRoll.rolls) &&
    isList(openingRoll.ties, (tie) => isRoll(tie) && tie[0] === tie[1]) &&
    openingRoll.ties.length <= MOST_OPENING_ROLLS &&
    (state.dice === null || isRoll(state.dice)) &&
    isList(state.remainingDice, isDie) &&
    isCount(state.moveSeq) &&
    isCount(state.moveNumber) &&
    (lastMove === null || isLastMove(lastMove)) &&
    (lastRoll === null ||
      (isRecord(lastRoll) &&
        isRoll(lastRoll.dice) &&
        isPlayer(lastRoll.by) &&
        typeof lastRoll.noMove === "boolean")) &&
    isList(
      state.points,
      (point) =>
        isRecord(point) &&
        isCount(point.count, CHECKERS) &&
        (point.count === 0 ? point.owner === null : isPlayer(point.owner)),
    ) &&
    state.points.length === POINTS &&
    countsAll(state.bar) &&
    countsAll(state.borneOff) &&
    isRecord(cube) &&
    typeof cube.enabled === "boolean" &&
    [1, 2, 4, 8, 16, 32, CUBE_CAP].includes(cube.value as number) &&
    isPlayerOrNull(cube.owner) &&
    isPlayerOrNull(cube.pendingBy) &&
    isPlayerOrNull(winner) &&
    (winType === null || Object.hasOwn(WIN_FACTORS, String(winType))) &&
    (endReason === null || ["borne_off", "drop", "resign"].includes(endReason)) &&
    (state.score === null || isCount(state.score))
  );
}

function isLastMove(value: unknown): boolean {
  if (!isRecord(value) || !isRecord(value.move)) return false;
  const { from, to, die, hit } = value.move;
  const isPoint = (point: unknown) => isCount(point, POINTS) && point !== 0;
  return (
    (from === "bar" || isPoint(from)) &&
    (to === "off" || isPoint(to)) &&
    isDie(die) &&
    typeof hit === "boolean" &&
    (value.seat === 0 || value.seat === 1)
  );
}

function isConsistent(state: BackgammonState): boolean {
  const { phase, turn, dice, remainingDice, openingRoll, allowedMoves } = state;
  const { rolls } = openingRoll;
  const hasAll = state.players.every((id) => checkersOf(state, id) === CHECKERS);
  const isMoving = phase === "move";
  return (
    hasAll &&
    (turn === null) === (phase === FINISHED_PHASE) &&
    rolls[0] !== rolls[1] &&
    (phase === FINISHED_PHASE || isMoving === (dice !== null)) &&
    isMoving === remainingDice.length > 0 &&
    (!isMoving || isSelection(remainingDice, diceToPlay(dice!))) &&
    // The rules end a turn in which nothing can be played.
    isMoving === allowedMoves.length > 0 &&
    cubeFits(state.cube, state)
  );
}

function cubeFits({ enabled, value, owner, pendingBy }: Cube, state: BackgammonState): boolean {
  if ((value === 1) !== (owner === null)) return false;
  if (!enabled && (value !== 1 || pendingBy !== null)) return false;
  if (state.phase !== "double") return pendingBy === null;
  const mayHaveDoubled = owner === null || owner === pendingBy;
  return pendingBy !== null && pendingBy !== state.turn && value < CUBE_CAP && mayHaveDoubled;
}

function endFits(state: BackgammonState): boolean {
  const { phase, players, borneOff, cube, winner, winType, endReason, score } = state;
  const home = players.filter((id) => borneOff[id] === CHECKERS);
  if (phase !== FINISHED_PHASE) {
    const isOpen = [winner, winType, endReason, score].every((field) => field === null);
    return isOpen && home.length === 0;
  }
  if (winner === null || winType === null || endReason === null) return false;
  if (score !== cube.value * WIN_FACTORS[winType]) return false;
  if (endReason !== "borne_off") return winType === "normal" && home.length === 0;
  return home.length === 1 && home[0] === winner && winType === winTypeOf(state, winner);
}

function checkersOf({ points, bar, borneOff }: BackgammonState, player: PlayerId): number {
  const onPoints = points.reduce(
    (sum, { owner, count }) => sum + (owner === player ? count : 0),
    0,
  );
  return onPoints + bar[player]! + borneOff[player]!;
}

/** These dice, in their order, with some left out. */
function isSelection(some: readonly number[], all: readonly number[]): boolean {
  let next = 0;
  for (const die of all) if (die === some[next]) next += 1;
  return next === some.length;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

function isList<T>(value: unknown, isItem: (item: unknown) => item is T): value is T[];
function isList(value: unknown, isItem: (item: unknown) => boolean): value is unknown[];
function isList(value: unknown, isItem: (item: unknown) => boolean): boolean {
  return Array.isArray(value) && value.every(isItem);
}

function isCount(value: unknown, most = Number.MAX_SAFE_INTEGER): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= most;
}

const isDie = (value: unknown): value is number => isCount(value, 6) && value !== 0;

function isRoll(value: unknown): value is DicePair {
  return Array.isArray(value) && value.length === 2 && value.every(isDie);
}
