import type { BotBudget } from "@/runtime/bots/strategy";
import { GARDEN_POINTS, SPOTS, TILE_POINTS } from "./board";
import {
  anyFits,
  type Canals,
  EMPTY,
  fittingAt,
  GATE_CELLS,
  type Gates,
  VARIANT_ARMS,
  wateringAt,
} from "./canals";

/**
 * A tile on a cell, packed into one number. Each variant has different canals, so cell and canals
 * identify the move.
 */
export type Play = number;
export const playOf = (cell: number, arms: number): Play => cell * 16 + arms;
const cellOf = (play: Play) => play >> 4;
const armsOf = (play: Play) => play & 15;

/** At this remaining depth and below, sorting the moves costs more time than it saves. */
const UNRANKED_DEPTH = 2;

/**
 * Returns for each play the lead that it gains until the end of the game, assuming optimal play by
 * both. Values below the best one are upper bounds. Returns null if the limit on positions or the
 * time budget is exceeded. Faster if the best plays come first.
 */
export function solveEnding(
  position: { canals: Canals; gates: Gates; tilesLeft: number },
  plays: readonly Play[],
  budget: BotBudget,
  mostPositions: number,
): number[] | null {
  const canals = position.canals.slice();
  const { gates, tilesLeft } = position;
  const known = createMemory();
  let [hashHigh, hashLow] = [0, 0];
  let dryGardens = gates.filter(Boolean).length;
  let positions = 0;
  let isAbandoned = false;

  const waters = (play: Play) => (gates[cellOf(play)]! & armsOf(play)) !== 0;

  /** Places the tile, or removes it if it is already there. */
  function toggle(play: Play): void {
    const cell = cellOf(play);
    const isLaid = canals[cell] !== EMPTY;
    hashHigh ^= HIGH_KEYS[play]!;
    hashLow ^= LOW_KEYS[play]!;
    canals[cell] = isLaid ? EMPTY : armsOf(play);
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
    if (depth === 1) return lastTile();
    const before = known.find(hashHigh, hashLow);
    if (before !== UNKNOWN) {
      const [value, bound] = [valueIn(before), boundIn(before)];
      if (bound === EXACT || (bound === AT_LEAST ? value >= beta : value <= alpha)) return value;
    }
    let best = -Infinity;
    let bestPlay = -1;
    for (const play of ordered(playsOn(canals), depth, bestIn(before))) {
      const floor = Math.max(alpha, best);
      const isFirst = bestPlay < 0;
      // A search with a window of one point is enough to prove that a play isn't better than the
      // best one.
      let value = worthOf(play, depth, floor, isFirst ? beta : floor + 1);
      if (!isFirst && value > floor && value < beta) value = worthOf(play, depth, value, beta);
      if (isAbandoned) return 0;
      if (value > best) [best, bestPlay] = [value, play];
      if (best >= beta) break;
    }
    // No tile fits, so the game has ended.
    if (bestPlay < 0) return 0;
    const bound = best <= alpha ? AT_MOST : best >= beta ? AT_LEAST : EXACT;
    known.store(hashHigh, hashLow, pack(best, bound, bestPlay));
    return best;
  }

  /** The value of the last tile: more if one can water a garden, otherwise the same for all. */
  function lastTile(): number {
    if (canWater()) return TILE_POINTS + GARDEN_POINTS;
    return anyFits(canals) ? TILE_POINTS : 0;
  }

  function canWater(): boolean {
    for (const cell of GATE_CELLS) if (wateringAt(canals, gates, cell) !== 0) return true;
    return false;
  }

  /**
   * Sorts the remembered best play first, then plays that water a garden, then those that don't let
   * the rival water one.
   */
  function ordered(plays: Play[], depth: number, remembered: Play): Play[] {
    const gardens: Play[] = [];
    const safe: Play[] = [];
    const others: Play[] = [];
    for (const play of plays) {
      if (play === remembered) gardens.unshift(play);
      else if (waters(play)) gardens.push(play);
      else if (depth > UNRANKED_DEPTH && isSafe(play)) safe.push(play);
      else others.push(play);
    }
    return gardens.concat(safe, others);
  }

  function isSafe(play: Play): boolean {
    canals[cellOf(play)] = armsOf(play);
    const isThreatened = canWater();
    canals[cellOf(play)] = EMPTY;
    return !isThreatened;
  }

  const values: number[] = [];
  let best = -Infinity;
  for (const play of plays) {
    const isFirst = values.length === 0;
    let value = worthOf(play, tilesLeft, isFirst ? -Infinity : best - 1, isFirst ? Infinity : best);
    // Search again for the exact value if the play is at least as good as the best one.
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
      if (fitting & (1 << bit)) plays.push(playOf(cell, VARIANT_ARMS[bit]!));
    }
  }
  return plays;
}

/*
 * Cache entries pack the value, its type (exact or a bound) and the best play into one number. A
 * `Map` with objects would make the search take twice as long.
 */
const UNKNOWN = 0;
const [EXACT, AT_LEAST, AT_MOST] = [1, 2, 3];
/** Added to values to make them non-negative. */
const VALUE_SHIFT = 64;

const pack = (value: number, bound: number, best: Play) =>
  (best << 9) | ((value + VALUE_SHIFT) << 2) | bound;
const valueIn = (entry: number) => ((entry >> 2) & 127) - VALUE_SHIFT;
const boundIn = (entry: number) => entry & 3;
const bestIn = (entry: number): Play => (entry === UNKNOWN ? -1 : entry >> 9);

const MEMORY_SIZE = 2 ** 18;

/** A fixed-size cache, keyed by the position's two hash values. New entries overwrite old ones. */
function createMemory() {
  const names = new Int32Array(MEMORY_SIZE);
  const entries = new Int32Array(MEMORY_SIZE);
  const placeOf = (low: number) => low & (MEMORY_SIZE - 1);
  return {
    find: (high: number, low: number) =>
      names[placeOf(low)] === high ? entries[placeOf(low)]! : UNKNOWN,
    store(high: number, low: number, entry: number) {
      names[placeOf(low)] = high;
      entries[placeOf(low)] = entry;
    },
  };
}

/** Random numbers for each play. Combined with XOR, they give the position's two hash values. */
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
