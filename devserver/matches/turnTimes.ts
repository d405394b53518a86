import type { GameMove, GameState } from "../../src/runtime/rules/state";

/** Exceptions to the usual turn clock. */
export interface TurnTimes {
  /** All players act at the same time, without a clock. */
  untimed?: true;
  /** The only type of move that is made for absent players; by default any legal one. */
  standInMove?: string;
  /** A pause after a move, before the next turn's time starts. */
  restAfter?(state: GameState, move: GameMove): number;
}

/** Time to look at a finished trick. */
const TRICK_MS = 1750;

export const TURN_TIMES: Readonly<Record<string, TurnTimes>> = {
  hokm: {
    restAfter(state, { type }) {
      const { trick } = state as GameState & { trick?: { plays?: unknown[] } };
      return type === "play" && trick?.plays?.length === 0 ? TRICK_MS : 0;
    },
  },
  minesweeper: { untimed: true, standInMove: "ready" },
};
