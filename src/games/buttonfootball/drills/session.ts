import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { decodeFlick, encodeFlick, FLICK_COUNT, isFlickMove } from "../flickMoves";
import { copyLayout } from "../pitch";
import type { ButtonFootballState } from "../rules";
import { DRILLS, type Drill, isDrill, TASKS, tryDrill } from "./drills";

export interface FootballDrillSnapshot {
  drill: Drill;
  /** Drills that were done once, in that order. */
  mastered: Drill[];
  /** The number of the flick; null before the attempt. */
  flick: number | null;
}

/** A pitch with one player, and what came of the attempt. */
export interface FootballDrillState extends ButtonFootballState {
  drill: Drill;
  mastered: Drill[];
  feedback: "ready" | "success" | "miss";
}

const PLAYER = 1;

/** One flick from a fixed position; the session remembers which drills were done. */
export function createDrillSession(raw?: unknown): SoloSession | null {
  const read = raw === undefined ? { drill: DRILLS[0], mastered: [], flick: null } : readSaved(raw);
  if (!read) return null;
  let snapshot: FootballDrillSnapshot = read;
  let seq = 0;
  let state = stateOf(snapshot, seq);
  // A drill that was done is always on the list.
  if (state.feedback === "success" && !snapshot.mastered.includes(snapshot.drill)) return null;

  function go(next: FootballDrillSnapshot): void {
    seq += 1;
    state = stateOf(next, seq);
    const isNew = state.feedback === "success" && !next.mastered.includes(next.drill);
    const mastered = isNew ? [...next.mastered, next.drill] : next.mastered;
    snapshot = { ...next, mastered };
    state = { ...state, mastered };
  }

  return {
    state: () => state,
    score: () => snapshot.mastered.length,
    canResume: () => true,
    snapshot: () => ({ ...snapshot, mastered: [...snapshot.mastered] }),
    dispatch(intent) {
      const fields = Object.keys(intent).length;
      if (intent.type === "practice" && fields === 2 && isDrill(intent.drill)) {
        go({ ...snapshot, drill: intent.drill, flick: null });
      } else if (snapshot.flick === null && isAttempt(intent, snapshot.drill)) {
        go({ ...snapshot, flick: encodeFlick(intent.piece, intent.aim, intent.power) });
      }
    },
  };
}

/** The same drill once more. */
export function restartDrillSession(raw: unknown): SoloSession | null {
  const snapshot = readSaved(raw);
  return snapshot && createDrillSession({ ...snapshot, flick: null });
}

const isAttempt = (
  intent: GameMove,
  drill: Drill,
): intent is GameMove & { piece: number; aim: number; power: number } =>
  intent.type === "flick" &&
  Object.keys(intent).length === 4 &&
  isFlickMove(intent) &&
  intent.piece === TASKS[drill].piece;

function readSaved(raw: unknown): FootballDrillSnapshot | null {
  if (typeof raw !== "object" || raw === null || Object.keys(raw).length !== 3) return null;
  const { drill, mastered, flick } = raw as Record<keyof FootballDrillSnapshot, unknown>;
  const isKnown =
    isDrill(drill) &&
    Array.isArray(mastered) &&
    mastered.every(isDrill) &&
    new Set(mastered).size === mastered.length;
  if (!isKnown) return null;
  if (flick === null) return { drill, mastered: [...mastered], flick };
  const isNumber = Number.isInteger(flick) && Number(flick) >= 0 && Number(flick) < FLICK_COUNT;
  if (!isNumber || decodeFlick(Number(flick)).piece !== TASKS[drill].piece) return null;
  return { drill, mastered: [...mastered], flick: Number(flick) };
}

function stateOf({ drill, mastered, flick }: FootballDrillSnapshot, seq: number) {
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
  if (flick === null) return ready;
  const move = decodeFlick(flick);
  const { layout: to, goal, ticks, isDone } = tryDrill(drill, move);
  const { piece, aim, power } = move;
  return {
    ...ready,
    phase: FINISHED_PHASE,
    turn: null,
    bodies: to,
    flicks: 1,
    score: [goal === 0 ? 1 : 0, goal === 1 ? 1 : 0],
    lastFlick: { seq, seat: 0, piece, aim, power, from: copyLayout(layout), to, goal, ticks },
    feedback: isDone ? "success" : "miss",
  } satisfies FootballDrillState;
}
