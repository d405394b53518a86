import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import { type DrillRecord, openDrillRun, readDrillRecord } from "@/runtime/solo/drillRun";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { decodeStrike, encodeStrike, strikeCount } from "../../cue/strike";
import { judgePoolShot, simulatePool } from "../judgement";
import type { PoolState, ShotMove } from "../state";
import { DRILLS, type Drill, isDrill, TASKS } from "./drills";

export interface PoolDrillSnapshot extends DrillRecord<Drill> {
  /** The number of the strike; null before the attempt. */
  stroke: number | null;
}

/** A pool table with one player, and what came of the attempt. */
export interface PoolDrillState extends PoolState, DrillRecord<Drill> {
  feedback: "ready" | "success" | "miss" | "scratch";
}

const PLAYER = 1;

const fresh = (record: DrillRecord<Drill>): PoolDrillSnapshot => ({ ...record, stroke: null });

/** One shot from a fixed position; the session remembers which drills were done. */
export function createDrillSession(raw?: unknown): SoloSession | null {
  const saved = raw === undefined ? fresh({ drill: DRILLS[0], mastered: [] }) : readSaved(raw);
  return (
    saved &&
    openDrillRun(saved, {
      isDrill,
      fresh,
      attempt: (_drill, intent) => {
        const stroke = strokeOf(intent);
        return stroke === null ? null : { stroke };
      },
      stateOf,
    })
  );
}

/** The same drill once more. */
export function restartDrillSession(raw: unknown): SoloSession | null {
  const saved = readSaved(raw);
  return saved && createDrillSession(fresh(saved));
}

function strokeOf(intent: GameMove): number | null {
  const shot = intent as unknown as ShotMove;
  if (shot.type !== "shot" || Object.keys(shot).length !== 6 || shot.pocket !== null) return null;
  try {
    return encodeStrike(shot);
  } catch {
    return null;
  }
}

function readSaved(raw: unknown): PoolDrillSnapshot | null {
  if (typeof raw !== "object" || raw === null || Object.keys(raw).length !== 3) return null;
  const record = readDrillRecord(raw as Record<string, unknown>, isDrill);
  const { stroke } = raw as Record<keyof PoolDrillSnapshot, unknown>;
  if (!record || stroke === null) return record && fresh(record);
  const isStroke = Number.isInteger(stroke) && Number(stroke) >= 0 && Number(stroke) < strikeCount;
  return isStroke ? { ...record, stroke: Number(stroke) } : null;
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
