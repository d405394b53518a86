import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { decodeStrike, encodeStrike, strikeCount } from "../../cue/strike";
import { judgePoolShot, simulatePool } from "../judgement";
import type { PoolState, ShotMove } from "../state";
import { DRILLS, type Drill, isDrill, TASKS } from "./drills";

export interface PoolDrillSnapshot {
  drill: Drill;
  /** Drills that were done once, in that order. */
  mastered: Drill[];
  /** The number of the strike; null before the attempt. */
  stroke: number | null;
}

/** A pool table with one player, and what came of the attempt. */
export interface PoolDrillState extends PoolState {
  drill: Drill;
  mastered: Drill[];
  feedback: "ready" | "success" | "miss" | "scratch";
}

const PLAYER = 1;

/** One shot from a fixed position; the session remembers which drills were done. */
export function createDrillSession(raw?: unknown): SoloSession | null {
  const read =
    raw === undefined ? { drill: DRILLS[0], mastered: [], stroke: null } : readSaved(raw);
  if (!read) return null;
  let snapshot: PoolDrillSnapshot = read;
  let seq = 0;
  let state = stateOf(snapshot, seq);
  // A drill that was done is always on the list.
  if (state.feedback === "success" && !snapshot.mastered.includes(snapshot.drill)) return null;

  function go(next: PoolDrillSnapshot): void {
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
        go({ ...snapshot, drill: intent.drill, stroke: null });
      } else if (intent.type === "shot" && fields === 6 && snapshot.stroke === null) {
        const stroke = strokeOf(intent);
        if (stroke !== null) go({ ...snapshot, stroke });
      }
    },
  };
}

/** The same drill once more. */
export function restartDrillSession(raw: unknown): SoloSession | null {
  const snapshot = readSaved(raw);
  return snapshot && createDrillSession({ ...snapshot, stroke: null });
}

function strokeOf(intent: GameMove): number | null {
  const shot = intent as unknown as ShotMove;
  if (shot.pocket !== null) return null;
  try {
    return encodeStrike(shot);
  } catch {
    return null;
  }
}

function readSaved(raw: unknown): PoolDrillSnapshot | null {
  if (typeof raw !== "object" || raw === null || Object.keys(raw).length !== 3) return null;
  const { drill, mastered, stroke } = raw as Record<keyof PoolDrillSnapshot, unknown>;
  const isStroke =
    stroke === null ||
    (Number.isInteger(stroke) && Number(stroke) >= 0 && Number(stroke) < strikeCount);
  const isKnown =
    isDrill(drill) &&
    isStroke &&
    Array.isArray(mastered) &&
    mastered.every(isDrill) &&
    new Set(mastered).size === mastered.length;
  return isKnown ? { drill, mastered: [...mastered], stroke: stroke as number | null } : null;
}

function stateOf({ drill, mastered, stroke }: PoolDrillSnapshot, seq: number): PoolDrillState {
  const { balls, isDone } = TASKS[drill];
  const breaking = drill === "break";
  const ready: PoolDrillState = {
    players: [PLAYER],
    turn: PLAYER,
    phase: breaking ? "break" : "play",
    moveSeq: seq,
    moveNumber: seq,
    winner: null,
    endReason: null,
    openingSeat: 0,
    breaker: PLAYER,
    order: [],
    balls: balls.map(([id, x, y]) => [id, x, y]),
    groups: { [PLAYER]: 0 },
    breaking,
    hand: null,
    dry: 0,
    lastShot: null,
    targets: balls.map(([id]) => id).filter((id) => id !== 0 && id !== 8),
    drill,
    mastered,
    feedback: "ready",
  };
  if (stroke === null) return ready;
  const strike = decodeStrike(stroke);
  const shot = simulatePool(balls, strike);
  const verdict = judgePoolShot(balls, shot, breaking, 0, null);
  const isScratch = shot.pots.some(([id]) => id === 0);
  const { balls: left, ...result } = shot;
  return {
    ...ready,
    phase: FINISHED_PHASE,
    turn: null,
    balls: left,
    targets: [],
    lastShot: { ...result, ...verdict, shooter: PLAYER, seq, pocket: null },
    feedback: isScratch ? "scratch" : isDone(shot, strike, verdict) ? "success" : "miss",
  };
}
