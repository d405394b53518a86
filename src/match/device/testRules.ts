import tictactoe from "@/games/tictactoe/rules";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameMove, GameState } from "@/runtime/rules/state";

/** Tic-tac-toe as it is, and with the clocks that other games have. For tests. */
export const plainRules: GameRules = tictactoe;

export const TURN_MS = 10_000;

/** Turn number n ends at n × `TURN_MS`: the table plays for whoever is late. */
export const closingRules: GameRules = {
  ...plainRules,
  closesAtMs: (state) => (state.moveNumber + 1) * TURN_MS,
};

type Phased = GameState & { clock?: PhaseDeadline };

const phase = (number: number, opensAtMs: number): PhaseDeadline => ({
  key: `phase ${number}`,
  opensAtMs,
  closesAtMs: opensAtMs + TURN_MS,
});

/** One clock runs for both seats; each phase that ends takes the turn from its holder. */
export const phasedRules: GameRules = {
  ...plainRules,
  timedPhases: {
    initializeClock: (state, nowMs): Phased => ({ ...state, clock: phase(1, nowMs) }),
    phaseDeadline: (state: Phased) => (state.phase === "finished" ? null : (state.clock ?? null)),
    advancePhase(state: Phased, nowMs): Phased {
      const number = Number(state.clock?.key.split(" ")[1]) + 1;
      const turn = state.players.find((player) => player !== state.turn)!;
      return { ...state, turn, clock: phase(number, nowMs) };
    },
  },
};

export const place = (row: number, col: number): GameMove => ({ type: "move", row, col });

/** With these words seat 1 begins a game of tic-tac-toe. */
export const SEAT_ONE_BEGINS = {
  algorithm: "xoshiro128**" as const,
  words: [1, 2, 3, 4] as [number, number, number, number],
};
