import type { BotBudget } from "@/runtime/bots/strategy";
import { GARDEN_POINTS, SPOTS, TILE_POINTS } from "./board";
import {
  type Canals,
  EMPTY,
  fittingAt,
  GATE_CELLS,
  type Gates,
  VARIANT_ARMS,
  wateringAt,
} from "./canals";

/** A tile by its cell and its canals, which no other way to lay a tile has. */
export interface Play {
  cell: number;
  arms: number;
}

/** What is known of a position, and its best play by `codeOf`. */
interface Remembered {
  value: number;
  bound: "exact" | "lower" | "upper";
  best: number;
}

/** So near to the end, plays are no longer ranked: it takes longer than trying them. */
const UNRANKED_DEPTH = 2;

const codeOf = ({ cell, arms }: Play) => cell * 16 + arms;

/**
 * How many points each play gains over the rival until the game ends, if both play their best; a play
 * that falls short of the best may be worth even less. Null when it takes more positions or time than
 * there are. With the likely best play first it is known soonest.
 */
export function solveEnding(
  position: { canals: Canals; gates: Gates; tilesLeft: number },
  plays: readonly Play[],
  budget: BotBudget,
  mostPositions: number,
): number[] | null {
  const canals = position.canals.slice();
  const { gates } = position;
  const known = new Map<number, Remembered>();
  let [hashHigh, hashLow] = [0, 0];
  let dryGardens = gates.filter(Boolean).length;
  let positions = 0;
  let isAbandoned = false;

  const waters = ({ cell, arms }: Play) => (gates[cell]! & arms) !== 0;

  /** Lays the tile, or takes it away again. */
  function toggle(play: Play): void {
    const isLaid = canals[play.cell] !== EMPTY;
    const code = codeOf(play);
    hashHigh ^= HIGH_KEYS[code]!;
    hashLow ^= LOW_KEYS[code]!;
    canals[play.cell] = isLaid ? EMPTY : play.arms;
    if (waters(play)) dryGardens += isLaid ? 1 : -1;
  }

  function worthOf(play: Play, depth: number, alpha: number, beta: number): number {
    const points = TILE_POINTS + (waters(play) ? GARDEN_POINTS : 0);
    toggle(play);
    const value = points - negamax(depth - 1, points - beta, points - alpha);
    toggle(play);
    return value;
  }

  function negamax(depth: number, alpha: number, beta: number): number {
    positions += 1;
    isAbandoned ||= positions > mostPositions || budget.spend();
    if (isAbandoned || depth === 0 || dryGardens === 0) return 0;
    const key = (hashHigh >>> 0) * 2 ** 21 + (hashLow >>> 11);
    const before = known.get(key);
    if (before) {
      const { bound, value } = before;
      if (bound === "exact" || (bound === "lower" ? value >= beta : value <= alpha)) return value;
    }
    let best = -Infinity;
    let bestCode = -1;
    for (const play of ordered(playsOn(canals), depth, before?.best)) {
      const floor = Math.max(alpha, best);
      const isFirst = bestCode < 0;
      // One point of room is enough to see that a play is no better than the best.
      let value = worthOf(play, depth, floor, isFirst ? beta : floor + 1);
      if (!isFirst && value > floor && value < beta) value = worthOf(play, depth, value, beta);
      if (isAbandoned) return 0;
      if (value > best) [best, bestCode] = [value, codeOf(play)];
      if (best >= beta) break;
    }
    // Nothing fits any more, which ends the game.
    if (bestCode < 0) return 0;
    const bound = best <= alpha ? "upper" : best >= beta ? "lower" : "exact";
    known.set(key, { value: best, bound, best: bestCode });
    return best;
  }

  function ordered(plays: Play[], depth: number, remembered: number | undefined): Play[] {
    const rankOf = (play: Play) => {
      if (waters(play)) return 2;
      return depth > UNRANKED_DEPTH && isSafe(play) ? 1 : 0;
    };
    const ranks: Play[][] = [[], [], []];
    let first: Play | null = null;
    for (const play of plays) {
      if (codeOf(play) === remembered) first = play;
      else ranks[rankOf(play)]!.push(play);
    }
    return [...(first ? [first] : []), ...ranks[2]!, ...ranks[1]!, ...ranks[0]!];
  }

  /** The rival can water no garden after it. */
  function isSafe({ cell, arms }: Play): boolean {
    canals[cell] = arms;
    const isThreatened = GATE_CELLS.some((gate) => wateringAt(canals, gates, gate) !== 0);
    canals[cell] = EMPTY;
    return !isThreatened;
  }

  const values: number[] = [];
  let best = -Infinity;
  for (const play of plays) {
    const { tilesLeft } = position;
    const isFirst = values.length === 0;
    let value = worthOf(play, tilesLeft, isFirst ? -Infinity : best - 1, isFirst ? Infinity : best);
    // As good as the best or better: how much exactly decides between them.
    if (!isFirst && value >= best) value = worthOf(play, tilesLeft, best - 1, Infinity);
    if (isAbandoned) return null;
    values.push(value);
    best = Math.max(best, value);
  }
  return values;
}

function playsOn(canals: Canals): Play[] {
  const plays: Play[] = [];
  for (let cell = 0; cell < SPOTS.length; cell++) {
    const fitting = fittingAt(canals, cell);
    for (let bit = 0; fitting >> bit > 0; bit++) {
      if (fitting & (1 << bit)) plays.push({ cell, arms: VARIANT_ARMS[bit]! });
    }
  }
  return plays;
}

/** Two numbers for each tile on each cell: all that lie together name the position. */
const [HIGH_KEYS, LOW_KEYS] = positionKeys();

function positionKeys(): [Int32Array, Int32Array] {
  let word = 2654435769;
  const next = () => {
    word ^= word << 13;
    word ^= word >>> 17;
    word ^= word << 5;
    return word;
  };
  const table = () => Int32Array.from({ length: 16 * SPOTS.length }, next);
  return [table(), table()];
}
