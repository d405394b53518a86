/*
 * Runs the football drills as solo sessions. An attempt is kept as one encoded flick number, and
 * the full table state is computed from it again by simulating the flick from the drill's layout.
 * Moves and saved numbers are both checked against the drill's own disc before they count.
 */
import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import { type DrillRecord, drillSessions } from "@/runtime/solo/drillRun";
import { decodeFlick, encodeFlick, FLICK_COUNT, isFlickMove } from "../flickMoves";
import { copyLayout } from "../pitch";
import type { ButtonFootballState } from "../rules";
import { DRILLS, type Drill, TASKS, tryDrill } from "./drills";

export interface FootballDrillState extends ButtonFootballState, DrillRecord<Drill> {
  feedback: "ready" | "success" | "miss";
}

const PLAYER = 1;

/**
 * Each attempt is one flick from a fixed position. The session keeps the list of mastered drills.
 */
export const sessions = drillSessions<Drill>({
  drills: DRILLS,
  savedAs: "flick",
  numberOf: (drill, intent) =>
    isAttempt(intent, drill) ? encodeFlick(intent.piece, intent.aim, intent.power) : null,
  // The range is checked first, so that numbers past the last flick are never decoded.
  isAttempt: (drill, flick) =>
    flick < FLICK_COUNT && decodeFlick(flick).piece === TASKS[drill].piece,
  stateOf,
});

function isAttempt(
  intent: GameMove,
  drill: Drill,
): intent is GameMove & { piece: number; aim: number; power: number } {
  // Exactly four keys means `type`, `piece`, `aim` and `power`; a move with an extra field is
  // refused.
  return (
    intent.type === "flick" &&
    Object.keys(intent).length === 4 &&
    isFlickMove(intent) &&
    intent.piece === TASKS[drill].piece
  );
}

function stateOf(
  { drill, mastered }: DrillRecord<Drill>,
  flick: number | null,
  seq: number,
): FootballDrillState {
  // The layout belongs to `TASKS` and is shared by all attempts, so the states below get copies of
  // it.
  const { layout } = TASKS[drill];
  const ready: FootballDrillState = {
    players: [PLAYER],
    turn: PLAYER,
    phase: "play",
    moveSeq: seq,
    moveNumber: seq,
    winner: null,
    endReason: null,
    openingSeat: 0,
    score: [0, 0],
    bodies: copyLayout(layout),
    kickOff: false,
    flicks: 0,
    lastFlick: null,
    drill,
    mastered,
    feedback: "ready",
  };
  // Without a flick the attempt is still open: the player has the turn and the pieces stand in
  // their starting places.
  if (flick === null) return ready;
  const move = decodeFlick(flick);
  const { layout: to, goal, ticks, isDone } = tryDrill(drill, move);
  const { piece, aim, power } = move;
  // The match is finished after one flick, hit or miss. `winner` stays null even on success; the
  // outcome is in `feedback`.
  return {
    ...ready,
    phase: FINISHED_PHASE,
    turn: null,
    bodies: to,
    flicks: 1,
    score: [goal === 0 ? 1 : 0, goal === 1 ? 1 : 0],
    lastFlick: { seq, seat: 0, piece, aim, power, from: copyLayout(layout), to, goal, ticks },
    feedback: isDone ? "success" : "miss",
  };
}
