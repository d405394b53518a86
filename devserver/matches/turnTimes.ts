import type { GameMove, GameState } from "../../src/runtime/rules/state";

/** What sets a game's turn clock apart from that of all others. */
export interface TurnTimes {
  /** Everybody plays at once, and no clock runs. */
  untimed?: true;
  /** All that is played for somebody who stays away; else whatever is legal. */
  standsInBy?: string;
  /** How long the game rests after a move, before the next turn's time begins to run. */
  restAfter?(state: GameState, move: GameMove): number;
}

/** Everyone looks at a trick before the next one begins. */
const TRICK_MS = 1750;

export const TURN_TIMES: Readonly<Record<string, TurnTimes>> = {
  hokm: {
    restAfter(state, { type }) {
      const { trick } = state as GameState & { trick?: { plays?: unknown[] } };
      return type === "play" && trick?.plays?.length === 0 ? TRICK_MS : 0;
    },
  },
  minesweeper: { untimed: true, standsInBy: "ready" },
};
