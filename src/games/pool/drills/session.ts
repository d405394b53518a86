import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import { type DrillRecord, drillSessions } from "@/runtime/solo/drillRun";
import { decodeStrike, encodeStrike, isStrike, strikeCount } from "../../cue/strike";
import { judgePoolShot } from "../judgement";
import { simulatePool } from "../shots";
import type { PoolState } from "../state";
import { DRILLS, type Drill, TASKS } from "./drills";

export interface PoolDrillState extends PoolState, DrillRecord<Drill> {
  feedback: "ready" | "success" | "miss" | "scratch";
}

const PLAYER = 1;

/**
 * Each attempt is one shot from a fixed position. The session keeps the list of mastered drills.
 */
export const sessions = drillSessions<Drill>({
  drills: DRILLS,
  savedAs: "stroke",
  numberOf: (_drill, intent) => strokeOf(intent),
  isAttempt: (_drill, stroke) => stroke < strikeCount,
  stateOf,
});

function strokeOf(intent: GameMove): number | null {
  const isShot =
    intent.type === "shot" && Object.keys(intent).length === 6 && intent.pocket === null;
  return isShot && isStrike(intent) ? encodeStrike(intent) : null;
}

function stateOf(
  { drill, mastered }: DrillRecord<Drill>,
  stroke: number | null,
  seq: number,
): PoolDrillState {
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
