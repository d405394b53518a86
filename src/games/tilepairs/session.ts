/*
 * Runs a solo game whose whole progress is one save record. The dealt board and the ordered list
 * of taken pairs are the source of truth, and the current tiles are derived from them. Actions
 * change the record in place, while state and snapshot present it to the outside. A saved game is
 * replayed pair by pair before it is accepted, and a restart carries over nothing but the two best
 * times.
 */
import { between, fields, integer, isFlag, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { makeRulesRandom } from "@/runtime/random";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  dealTiles,
  isMatchingPair,
  nextHint,
  PAIRS,
  POSITIONS,
  samePair,
  sortedPair,
  type TilePair,
  type Tiles,
  withoutPair,
} from "./board";
import { isPairShape, readTiles } from "./savedState";
import type { TilePairsLastMove, TilePairsState } from "./state";

export interface TilePairsSave {
  version: 1;
  initial: number[];
  /** In the order in which they were taken. */
  removed: TilePair[];
  /**
   * Can only be set when assisted is true. readSave refuses other combinations.
   */
  hint: TilePair | null;
  /** Whether the player has used a hint or undone a move. */
  assisted: boolean;
  elapsedMs: number;
  /**
   * Counts pairs, hints and undos. An undo adds one too, so this never goes down and can exceed
   * the number of removed pairs.
   */
  actions: number;
  /** The best times without and with help. */
  bestMs: number | null;
  assistedBestMs: number | null;
}

/** Returns a number from 0 to less than 1. Solo games don't need a secure generator. */
export type Chance = () => number;

const ME = 1;
const MAX_ACTIONS = 1_000_000;
/**
 * One year. Both the running time and the saved times are held to it.
 */
const MAX_MS = 365 * 86_400_000;
/** Longer steps are ignored: the device was asleep. */
const MAX_STEP_SECONDS = 0.1;

/** Starts a new game or continues a saved one. Returns null if the save is invalid. */
export function createTilePairsSession(
  saved?: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  // Only undefined starts a new game. Any other value, even null, has to pass as a save.
  const run =
    saved === undefined ? newRun({ bestMs: null, assistedBestMs: null }, chance) : readSave(saved);
  return run && sessionOf(run);
}

/** Starts a new game, but keeps the records. */
export function restartTilePairsSession(
  snapshot: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  // An invalid snapshot gives null, not a new game without records.
  const run = readSave(snapshot);
  return run && sessionOf(newRun(run, chance));
}

function newRun(
  { bestMs, assistedBestMs }: Pick<TilePairsSave, "bestMs" | "assistedBestMs">,
  chance: Chance,
): TilePairsSave {
  // Turns the fraction into a whole number below n: 0.5 with n = 24 gives 12.
  const initial = dealTiles(makeRulesRandom((n) => Math.floor(chance() * n)));
  return {
    version: 1,
    initial,
    removed: [],
    hint: null,
    assisted: false,
    elapsedMs: 0,
    actions: 0,
    bestMs,
    assistedBestMs,
  };
}

/**
 * Takes over the run and changes it. Whenever run.removed changes, tiles must be updated too, or
 * the board and the save drift apart.
 */
function sessionOf(run: TilePairsSave): SoloSession {
  let tiles: Tiles = run.removed.reduce<Tiles>(withoutPair, run.initial);
  let lastMove: TilePairsLastMove | null = null;
  const isCleared = () => run.removed.length === PAIRS;

  function takePair(pair: TilePair): void {
    tiles = withoutPair(tiles, pair);
    run.removed.push(pair);
    run.actions += 1;
    lastMove = { player: ME, type: "pair", pair };
    // The pair must already be in run.removed here, or the last pair wouldn't count as clearing
    // the board.
    if (!isCleared()) return;
    const record = run.assisted ? "assistedBestMs" : "bestMs";
    // A missing record counts as infinity, so the first finished time is stored. Later only a
    // faster one replaces it.
    run[record] = Math.min(run[record] ?? Number.POSITIVE_INFINITY, run.elapsedMs);
  }

  // Shared by hints and undo. Undo passes null, which clears both the hint and the last move.
  function help(hint: TilePair | null): void {
    run.hint = hint;
    run.assisted = true;
    run.actions += 1;
    lastMove = hint && { player: ME, type: "hint" };
  }

  return {
    state: () => stateOf(run, tiles, lastMove),
    dispatch({ type, pair, alternate }) {
      if (isCleared() || run.actions >= MAX_ACTIONS) return;
      if (type === "pair" && isPositions(pair)) {
        // Players may choose the tiles in either order, but saves accept only ascending pairs.
        const chosen = sortedPair(pair);
        if (isMatchingPair(tiles, chosen)) takePair(chosen);
      } else if (type === "hint") {
        const hint = nextHint({ tiles, hint: run.hint }, alternate === true);
        // Getting the hint that is already shown costs no action and doesn't mark the run as
        // assisted.
        if (!samePair(hint, run.hint)) help(hint);
      } else if (type === "undo" && run.removed.length > 0) {
        run.removed.pop();
        // Replays the remaining pairs from the deal, since the current tiles no longer hold the
        // kind that was taken.
        tiles = run.removed.reduce<Tiles>(withoutPair, run.initial);
        help(null);
      }
    },
    advance(seconds) {
      // Written as a negated range so that NaN is refused too: every comparison with NaN is false.
      if (isCleared() || !(seconds > 0 && seconds <= MAX_STEP_SECONDS)) return;
      run.elapsedMs = Math.min(MAX_MS, run.elapsedMs + seconds * 1000);
    },
    cancelInput() {},
    // A copy, so later moves don't change a snapshot that was already handed out.
    snapshot: () => structuredClone(run),
    score: () => run.removed.length,
    completed: isCleared,
  };
}

/**
 * Unlike isPairShape, this allows any order, because dispatch sorts the pair afterwards.
 */
const isPositions = listOf(integer(0, POSITIONS - 1), 2);

/** Presents the game as a race with one player and without a clock. */
function stateOf(
  run: TilePairsSave,
  tiles: Tiles,
  lastMove: TilePairsLastMove | null,
): TilePairsState {
  const { removed, hint, actions, assisted, elapsedMs, bestMs, assistedBestMs } = run;
  const pairs = removed.length;
  const isCleared = pairs === PAIRS;
  return {
    players: [ME],
    turn: null,
    phase: isCleared ? "finished" : "race",
    round: 1,
    clock: null,
    clockRevision: 0,
    secret: { [ME]: { tiles, hint, hintsUsed: 0 } },
    privateBoard: tiles,
    myPlayer: ME,
    myHint: hint,
    myHintsUsed: 0,
    racers: { [ME]: { pairs } },
    lastMove,
    moveNumber: pairs,
    moveSeq: actions,
    winner: isCleared ? ME : null,
    endReason: isCleared ? "cleared" : null,
    options: [],
    solo: { assisted, undo: pairs, elapsedMs, bestMs, assistedBestMs },
  };
}

/** Returns a copy of a saved game, or null if it is invalid. */
function readSave(value: unknown): TilePairsSave | null {
  // The deal may not contain gaps: isSave refuses null entries, and readTiles checks that the
  // board can be cleared.
  if (!isSave(value) || !readTiles(value.initial)) return null;
  const save = structuredClone(value);
  const { initial, removed, hint, assisted, actions } = save;
  // Each pair took at least one action, so 12 pairs with 1 action can't be real.
  if (actions < removed.length || (hint && !assisted)) return null;
  let tiles: Tiles = initial;
  for (const pair of removed) {
    // The order matters: a pair may have become free only through the ones before it.
    if (!isMatchingPair(tiles, pair)) return null;
    tiles = withoutPair(tiles, pair);
  }
  return save;
}

const isTime = between(0, MAX_MS);

const isSave = fields({
  version: oneOf(1),
  initial: listOf(isCount),
  removed: listOf(isPairShape, 0, PAIRS),
  hint: nullOr(isPairShape),
  assisted: isFlag,
  elapsedMs: isTime,
  actions: integer(0, MAX_ACTIONS),
  bestMs: nullOr(isTime),
  assistedBestMs: nullOr(isTime),
});
