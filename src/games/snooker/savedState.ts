import type { PlayerId } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import type { BallPosition } from "../cue/approach";
import { trailsValid } from "../cue/recording";
import { BLACK, isColour, isRed, snookerTable, YELLOW } from "./snookerTable";
import {
  deriveSnookerFields,
  onlyBlackLeft,
  SNOOKER_CHOICES,
  type SnookerRestore,
  type SnookerShot,
  type SnookerState,
  snookerReasons,
} from "./state";

/** Reads a saved frame; null for one that no game can have come to. */
export function readSnookerState(raw: unknown): SnookerState | null {
  if (typeof raw !== "object" || raw === null || Array.isArray(raw)) return null;
  const saved = raw as SnookerState;
  if (!hasSoundFields(saved) || !isPossible(saved)) return null;
  const state = cloneState(saved);
  const derived = deriveSnookerFields({ ...ownFields(state), targets: [], nominations: [] });
  const isSame = (["targets", "nominations", "choices"] as const).every(
    (field) => JSON.stringify(derived[field]) === JSON.stringify(saved[field]),
  );
  return isSame ? derived : null;
}

/** Whatever else a save holds is left behind. */
function ownFields(state: SnookerState): SnookerState {
  const { players, turn, phase, moveNumber, moveSeq, winner, endReason, openingSeat } = state;
  const { tieChooser, tieBreaker, dryVisits, balls, on, colourOn, hand, choices, scores } = state;
  const { visitBreak, freeBall, misses, fullMisses, tieBlack, restore, lastShot } = state;
  const shared = { players, turn, phase, moveNumber, moveSeq, winner, endReason, openingSeat };
  const table = { tieChooser, tieBreaker, dryVisits, balls, on, colourOn, hand, choices, scores };
  const rest = { visitBreak, freeBall, misses, fullMisses, tieBlack, restore, lastShot };
  return { ...shared, ...table, ...rest, targets: state.targets, nominations: state.nominations };
}

const isWhole = (value: unknown, least: number, most = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isSafeInteger(value) && Number(value) >= least && Number(value) <= most;

const isOneOf = (value: unknown, known: readonly unknown[]) => known.includes(value);

/** A list of so many different things at most, each as it should be. */
const isList = (value: unknown, most: number, isItem: (item: unknown) => boolean) =>
  Array.isArray(value) &&
  value.length <= most &&
  value.every(isItem) &&
  new Set(value).size === value.length;

const areIds = (value: unknown, least: number, most: number) =>
  isList(value, most, (id) => isWhole(id, least, BLACK));

function hasSoundFields(state: SnookerState): boolean {
  const { players, scores } = state;
  const arePlayers =
    Array.isArray(players) &&
    players.length === 2 &&
    players.every(Number.isSafeInteger) &&
    players[0] !== players[1];
  const isPlayer = (value: unknown) => arePlayers && isOneOf(value, players);
  const isPlayerOrNone = (value: unknown) => value === null || isPlayer(value);
  return (
    arePlayers &&
    isWhole(state.dryVisits, 0, 17) &&
    isPlayerOrNone(state.tieBreaker) &&
    isPlayer(state.tieChooser) &&
    isWhole(state.openingSeat, 0, 1) &&
    areBalls(state.balls) &&
    isOneOf(state.on, ["red", "colour", "clear"]) &&
    isWhole(state.colourOn, YELLOW, BLACK) &&
    isOneOf(state.phase, ["place", "play", "choice", "finished"]) &&
    isOneOf(state.hand, [null, "d", "any"]) &&
    isList(state.choices, 3, (choice) => isOneOf(choice, SNOOKER_CHOICES)) &&
    Array.isArray(scores) &&
    scores.length === 2 &&
    scores.every((score) => isWhole(score, 0)) &&
    isWhole(state.visitBreak, 0) &&
    typeof state.freeBall === "boolean" &&
    typeof state.tieBlack === "boolean" &&
    isWhole(state.misses, 0, 5) &&
    isWhole(state.fullMisses, 0, Math.min(3, state.misses)) &&
    isWhole(state.moveSeq, 0) &&
    isWhole(state.moveNumber, 0, state.moveSeq) &&
    areIds(state.targets, 1, 12) &&
    areIds(state.nominations, 1, 12) &&
    isOneOf(state.endReason, [null, "frame_score", "three_misses", "resign"]) &&
    isPlayerOrNone(state.turn) &&
    isPlayerOrNone(state.winner) &&
    (state.restore === null || isRestorePoint(state.restore)) &&
    (state.lastShot === null || isLastShot(state.lastShot, players, state.moveSeq))
  );
}

function areBalls(balls: unknown): balls is BallPosition[] {
  const beside = 1800;
  const isBall = (ball: unknown) =>
    Array.isArray(ball) &&
    ball.length === 3 &&
    isWhole(ball[0], 0, BLACK) &&
    isWhole(ball[1], -beside, snookerTable.width + beside) &&
    isWhole(ball[2], -beside, snookerTable.height + beside);
  return (
    isList(balls, 13, isBall) &&
    new Set((balls as BallPosition[]).map(([id]) => id)).size === (balls as BallPosition[]).length
  );
}

/** The ball on is there, and no other one can have been. */
function fitsBalls({ balls, on, colourOn }: SnookerRestore): boolean {
  const ids = balls.map(([id]) => id);
  if (on === "red") return ids.some(isRed) && colourOn === YELLOW;
  if (on === "colour") return ids.some(isColour) && colourOn === YELLOW;
  return ids.includes(colourOn) && ids.every((id) => id === 0 || id >= colourOn);
}

const hasWhite = (balls: readonly BallPosition[]) => balls.some(([id]) => id === 0);

function isRestorePoint(value: unknown): boolean {
  if (typeof value !== "object" || value === null || Object.keys(value).length !== 3) return false;
  const restore = value as SnookerRestore;
  return (
    areBalls(restore.balls) &&
    hasWhite(restore.balls) &&
    isOneOf(restore.on, ["red", "colour", "clear"]) &&
    isWhole(restore.colourOn, YELLOW, BLACK) &&
    fitsBalls(restore)
  );
}

function isLastShot(value: unknown, players: readonly PlayerId[], moveSeq: number): boolean {
  if (typeof value !== "object" || value === null) return false;
  const shot = value as SnookerShot;
  const { ticks, firsts, first, points, penalty, nominate } = shot;
  const isPot = (pot: unknown) =>
    Array.isArray(pot) &&
    pot.length === 3 &&
    isWhole(pot[0], 0, BLACK) &&
    isWhole(pot[1], 0, 5) &&
    isWhole(pot[2], 1, ticks);
  return (
    Object.keys(value).length === ("contacts" in value ? 14 : 13) &&
    isOneOf(shot.shooter, players) &&
    isWhole(shot.seq, 1, moveSeq) &&
    isWhole(ticks, 1, 900) &&
    areIds(firsts, 1, 12) &&
    (firsts.length === 0 ? first === null : isOneOf(first, firsts)) &&
    areIds(shot.rails, 0, 13) &&
    (nominate === null || isWhole(nominate, 1, BLACK)) &&
    typeof shot.miss === "boolean" &&
    isOneOf(shot.reason, snookerReasons) &&
    isWhole(points, 0, 7) &&
    isWhole(penalty, 0, 7) &&
    (penalty === 0 || (penalty >= 4 && points === 0)) &&
    isList(shot.pots, 13, isPot) &&
    new Set(shot.pots.map(([id]) => id)).size === shot.pots.length &&
    trailsValid(shot.paths, shot.contacts, ticks, snookerTable)
  );
}

/** The phase, the choices and the balls belong together. */
function isPossible(state: SnookerState): boolean {
  const { phase, choices, turn, winner, endReason, restore, hand, balls, lastShot } = state;
  const isOver = phase === "finished";
  if (isOver !== (turn === null) || isOver !== (winner !== null)) return false;
  if (isOver !== (endReason !== null)) return false;
  const isClaim = phase === "play" && choices.join() === "claim" && onlyBlackLeft(state);
  if ((phase === "choice") !== choices.length > 0 && !isClaim) return false;
  if (choices.includes("restore") !== (restore !== null)) return false;
  if (!isOver && !fitsBalls(state)) return false;
  if (phase === "place") return hand !== null;
  if (phase === "play") return hand === null && hasWhite(balls);
  if (phase !== "choice") return true;
  if (choices.includes("first")) {
    const isTie = state.tieBlack && hand === "d" && turn === state.tieChooser;
    return choices.join() === "first,second" && isTie;
  }
  const isFifth = choices.includes("anywhere");
  const last = restore ? ["restore"] : isFifth ? ["anywhere"] : [];
  return (
    choices.join() === ["accept", "again", ...last].join() &&
    lastShot !== null &&
    lastShot.penalty > 0 &&
    (restore === null || lastShot.miss) &&
    (!isFifth || state.misses === 5)
  );
}
