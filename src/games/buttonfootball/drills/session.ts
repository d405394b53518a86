import { FINISHED_PHASE, type GameMove } from "@/runtime/rules/state";
import { type DrillRecord, openDrillRun, readDrillRecord } from "@/runtime/solo/drillRun";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { decodeFlick, encodeFlick, FLICK_COUNT, isFlickMove } from "../flickMoves";
import { copyLayout } from "../pitch";
import type { ButtonFootballState } from "../rules";
import { DRILLS, type Drill, isDrill, TASKS, tryDrill } from "./drills";

export interface FootballDrillSnapshot extends DrillRecord<Drill> {
  /** The number of the flick; null before the attempt. */
  flick: number | null;
}

/** A pitch with one player, and what came of the attempt. */
export interface FootballDrillState extends ButtonFootballState, DrillRecord<Drill> {
  feedback: "ready" | "success" | "miss";
}

const PLAYER = 1;

const fresh = (record: DrillRecord<Drill>): FootballDrillSnapshot => ({ ...record, flick: null });

/** One flick from a fixed position; the session remembers which drills were done. */
export function createDrillSession(raw?: unknown): SoloSession | null {
  const saved = raw === undefined ? fresh({ drill: DRILLS[0], mastered: [] }) : readSaved(raw);
  return (
    saved &&
    openDrillRun(saved, {
      isDrill,
      fresh,
      attempt: (drill, intent) =>
        isAttempt(intent, drill)
          ? { flick: encodeFlick(intent.piece, intent.aim, intent.power) }
          : null,
      stateOf,
    })
  );
}

/** The same drill once more. */
export function restartDrillSession(raw: unknown): SoloSession | null {
  const saved = readSaved(raw);
  return saved && createDrillSession(fresh(saved));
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
  const record = readDrillRecord(raw as Record<string, unknown>, isDrill);
  const { flick } = raw as Record<keyof FootballDrillSnapshot, unknown>;
  if (!record || flick === null) return record && fresh(record);
  const isNumber = Number.isInteger(flick) && Number(flick) >= 0 && Number(flick) < FLICK_COUNT;
  if (!isNumber || decodeFlick(Number(flick)).piece !== TASKS[record.drill].piece) return null;
  return { ...record, flick: Number(flick) };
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
