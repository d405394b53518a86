/*
 * Runs the game for one player, with the number of flips as the score. `sessionOf` keeps the run
 * in a closure: `dispatch` filters moves, `flip` updates the run, and `stateOf` derives the game
 * state from it. Only the run is saved, so `lastMove` is null after a restore. Saves pass
 * `readMemorySoloSnapshot` before a session is built on them.
 */
import { fields } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { makeRulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  CARD_COUNT,
  canTurn,
  isCard,
  isCardList,
  isDeck,
  type MemoryLastMove,
  type MemoryMatchState,
  shownCards,
  sortedDeck,
} from "./board";

/** A solo run as it is saved. */
export interface MemorySoloSnapshot {
  deck: number[];
  /** Pairs in the order found, two entries per pair. */
  matched: number[];
  /** One card, or two that don't match. */
  open: number[];
  /**
   * Cards turned so far, misses included.
   */
  flips: number;
}

const ME = 1;

/** Starts a new run or restores a saved one. Returns null for an invalid save. */
export function createMemorySoloSession(saved?: unknown): SoloSession | null {
  const run = saved === undefined ? newRun() : readMemorySoloSnapshot(saved);
  return run && sessionOf(run);
}

function newRun(): MemorySoloSnapshot {
  const { shuffled } = makeRulesRandom((n) => Math.floor(Math.random() * n));
  return { deck: shuffled(sortedDeck()), matched: [], open: [], flips: 0 };
}

function sessionOf(run: MemorySoloSnapshot): SoloSession {
  let lastMove: MemoryLastMove | null = null;

  function flip(index: number): void {
    const { deck, open, matched } = run;
    run.flips += 1;
    lastMove = { index, player: ME };
    // One open card means that this flip ends the turn. With two open, a missed pair, `firstOf`
    // gives null and the new card replaces both.
    const first = firstOf(run);
    if (first === null) {
      run.open = [index];
      return;
    }
    const isPair = deck[first] === deck[index];
    Object.assign(lastMove, { pair: [first, index], matched: isPair });
    run.open = isPair ? [] : [...open, index];
    if (isPair) run.matched = [...matched, first, index];
  }

  return {
    state: () => stateOf(run, lastMove),
    dispatch({ type, index }: GameMove) {
      const { matched } = run;
      // Moves that can't be played are dropped without an error and don't count as flips.
      if (type === "flip" && isCard(index) && canTurn({ matched, first: firstOf(run) }, index)) {
        flip(index);
      }
    },
    snapshot: () => structuredClone(run),
    score: () => run.flips,
    completed: () => isComplete(run),
  };
}

const isComplete = ({ matched }: MemorySoloSnapshot) => matched.length === CARD_COUNT;

/** Returns the first card of an unfinished turn. */
function firstOf({ open }: MemorySoloSnapshot): number | null {
  return open.length === 1 ? open[0]! : null;
}

/**
 * `deck` stays empty and `cards` carries only the matched and open faces. Three flips give
 * `moveNumber` 1, because the second turn is unfinished.
 */
function stateOf(run: MemorySoloSnapshot, lastMove: MemoryLastMove | null): MemoryMatchState {
  const { deck, matched, open, flips } = run;
  const isOver = isComplete(run);
  return {
    players: [ME],
    openingSeat: 0,
    turn: isOver ? null : ME,
    phase: isOver ? "finished" : "flip",
    deck: [],
    cards: shownCards(deck, [...matched, ...open]),
    matched: [...matched],
    open: [...open],
    first: firstOf(run),
    scores: { [ME]: matched.length / 2 },
    lastMove: structuredClone(lastMove),
    moveNumber: Math.floor(flips / 2),
    moveSeq: flips,
    winner: isOver ? ME : null,
    endReason: isOver ? "complete" : null,
    options: [],
  };
}

/** Returns a copy of a valid saved run, or null. */
export function readMemorySoloSnapshot(value: unknown): MemorySoloSnapshot | null {
  if (!isRun(value)) return null;
  const { deck, matched, open, flips } = value;
  // Compares the second card of each pair with the one before it: in [0, 8], card 8 with card 0.
  const isTwin = (index: number, place: number) =>
    place % 2 === 0 || deck[index] === deck[matched[place - 1]!];
  // Each matched or open card took at least one flip, and an earlier miss adds two. Two matched
  // cards and one open allow 3 or 5 flips, but not 4.
  const fits =
    matched.length % 2 === 0 &&
    matched.every(isTwin) &&
    open.length <= 2 &&
    !open.some((index) => matched.includes(index)) &&
    (open.length < 2 || deck[open[0]!] !== deck[open[1]!]) &&
    flips >= matched.length + open.length &&
    flips % 2 === open.length % 2;
  // Only these four fields are copied, so extra ones in the save are dropped.
  return fits ? structuredClone({ deck, matched, open, flips }) : null;
}

const isRun = fields({ deck: isDeck, matched: isCardList, open: isCardList, flips: isCount });
