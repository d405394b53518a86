import tictactoe from "@/games/tictactoe/rules";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameMove, GameState } from "@/runtime/rules/state";

/** Tic-tac-toe for tests: without a clock, and below with turn and phase clocks. */
export const plainRules: GameRules = tictactoe;

export const TURN_MS = 10_000;

/** Turn n ends at n × `TURN_MS`; then the table plays for the player. */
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

/** Both seats share one clock. When a phase ends, the turn passes to the other seat. */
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

/** With this random state, seat 1 starts a game of tic-tac-toe. */
export const SEAT_ONE_BEGINS = {
  algorithm: "xoshiro128**" as const,
  words: [1, 2, 3, 4] as [number, number, number, number],
};
