import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { readShared, type Unproven } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import {
  freePairs,
  gapsOf,
  HINT_LIMIT,
  PAIRS,
  POSITIONS,
  type TilePair,
  type Tiles,
  withoutPair,
} from "./board";
import type { TilePairsBoard, TilePairsState } from "./state";

/** How long each phase is open. */
export const PHASE_MS = { starting: 3000, race: 120_000 };

export const clockKey = ({
  phase,
  clockRevision,
}: Pick<TilePairsState, "phase" | "clockRevision">) => `${phase}:${clockRevision}`;

export function isIntInRange(value: unknown, low: number, high: number): value is number {
  return Number.isSafeInteger(value) && (value as number) >= low && (value as number) <= high;
}

export function isPairShape(value: unknown): value is TilePair {
  if (!Array.isArray(value) || value.length !== 2) return false;
  const [first, second] = value as unknown[];
  return isIntInRange(first, 0, POSITIONS - 2) && isIntInRange(second, first + 1, POSITIONS - 1);
}

/** A copy of a board that can be cleared; null for everything else. */
export function readTiles(value: unknown): (number | null)[] | null {
  const isKind = (kind: unknown) => kind === null || isIntInRange(kind, 1, PAIRS);
  if (!Array.isArray(value) || value.length !== POSITIONS || !value.every(isKind)) return null;
  const tiles = [...value] as (number | null)[];
  const isPaired = tiles.every(
    (kind) => kind === null || tiles.filter((other) => other === kind).length === 2,
  );
  // A free tile stays free, so it doesn't matter which pairs are taken first.
  let left: Tiles = tiles;
  for (let pair = freePairs(left)[0]; pair; pair = freePairs(left)[0])
    left = withoutPair(left, pair);
  return isPaired && gapsOf(left) === POSITIONS ? tiles : null;
}

function readBoard(value: unknown): TilePairsBoard | null {
  if (!isRecord(value)) return null;
  const { hint, hintsUsed } = value;
  const tiles = readTiles(value.tiles);
  const isSound =
    tiles !== null &&
    isIntInRange(hintsUsed, 0, HINT_LIMIT) &&
    (hintsUsed === 0 ? hint === null : isPairShape(hint));
  return isSound ? { tiles, hint: hint as TilePair | null, hintsUsed } : null;
}

/** Reads the referee's whole state; null for views, and for what no race could have led to. */
export function readTilePairs(raw: unknown): TilePairsState | null {
  const saved = readShared<TilePairsState>(raw, { seats: 2, phases: ["starting", "race"] });
  if (!saved) return null;
  const { players, turn, myPlayer, myHint, myHintsUsed, privateBoard, secret, racers } = saved;
  const isReferees =
    players.every((player) => player > 0 && Number.isSafeInteger(player)) &&
    turn === null &&
    [myPlayer, myHint].every((value) => value === null) &&
    myHintsUsed === 0 &&
    [privateBoard, saved.options].every(isEmptyList) &&
    [secret, racers].every((record) => isRecord(record) && Object.keys(record).length === 2);
  if (!isReferees) return null;

  const boards = players.map((player) => readBoard((secret as Record<PlayerId, unknown>)[player]));
  const [one, other] = boards;
  if (!one || !other) return null;
  const pairs = [one, other].map(({ tiles }) => gapsOf(tiles) / 2);
  const isCounted = players.every((player, seat) => {
    const racer = (racers as Record<PlayerId, unknown>)[player];
    return isRecord(racer) && racer.pairs === pairs[seat];
  });
  const isSameDeal = one.tiles.every((kind, index) => {
    const rivals = other.tiles[index];
    return kind === null || rivals === null || kind === rivals;
  });
  const acted = pairs[0]! + pairs[1]! + one.hintsUsed + other.hintsUsed;
  const valid =
    isCounted &&
    isSameDeal &&
    hasFittingCounts(saved, acted) &&
    (saved.phase === FINISHED_PHASE
      ? hasFittingEnd(saved, pairs as [number, number])
      : isRunning(saved, Math.max(...pairs), acted)) &&
    isLastMove(saved.lastMove, players);
  const [first, second] = players as [PlayerId, PlayerId];
  return valid ? { ...(saved as TilePairsState), secret: { [first]: one, [second]: other } } : null;
}

const isEmptyList = (value: unknown) => Array.isArray(value) && value.length === 0;

function hasFittingCounts(saved: Unproven<TilePairsState>, acted: number): boolean {
  const { moveNumber, moveSeq, endReason, round, clockRevision } = saved;
  const counted = acted + (endReason === RESIGN_INTENT ? 1 : 0);
  return (
    moveNumber === counted &&
    moveSeq === counted &&
    (round === 0 || round === 1) &&
    isCount(clockRevision)
  );
}

function hasFittingEnd(saved: Unproven<TilePairsState>, pairs: [number, number]): boolean {
  const { players, clock, winner, endReason, round } = saved;
  if (clock !== null || winner === null) return false;
  if (endReason === RESIGN_INTENT) return winner !== "draw";
  if (round !== 1) return false;
  if (endReason === "deadline") return winner === winnerAtBell(players, pairs);
  return endReason === "cleared" && pairs[players.indexOf(winner as PlayerId)] === PAIRS;
}

/** More pairs win, whatever hints were used. */
export function winnerAtBell(
  players: readonly PlayerId[],
  [first, second]: readonly [number, number],
): PlayerId | "draw" {
  if (first === second) return "draw";
  return players[first > second ? 0 : 1]!;
}

function isRunning(saved: Unproven<TilePairsState>, most: number, acted: number): boolean {
  const { phase, winner, endReason, round, clock, clockRevision } = saved;
  const isStarting = phase === "starting";
  const isPlayable = isStarting ? round === 0 && acted === 0 : round === 1 && most < PAIRS;
  if (winner !== null || endReason !== null || !isPlayable) return false;
  if (clock === null) return isStarting && clockRevision === 0;
  if (!isRecord(clock)) return false;
  const { key, opensAtMs, closesAtMs } = clock;
  return (
    key === clockKey(saved as TilePairsState) &&
    isCount(opensAtMs) &&
    closesAtMs === opensAtMs + PHASE_MS[phase as keyof typeof PHASE_MS]
  );
}

function isLastMove(value: unknown, players: readonly PlayerId[]): boolean {
  if (value === null) return true;
  if (!isRecord(value) || !players.includes(value.player as PlayerId)) return false;
  return value.type === "hint" || (value.type === "pair" && isPairShape(value.pair));
}
