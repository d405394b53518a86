import { clamp } from "@/core/numbers";
import type { BotStrategy } from "@/runtime/bots/strategy";
import { FINAL_SQUARE } from "./board";
import type { SnakesLaddersState } from "./rules";

type Roll = { type: "roll" };

/** There is nothing to choose: every level rolls the die. */
export const strategy: BotStrategy<SnakesLaddersState, Roll> = {
  gameId: "snakesladders",

  readState(raw) {
    const { players, positions, phase } = raw as Partial<SnakesLaddersState>;
    const fits = Array.isArray(players) && players.length > 1 && typeof positions === "object";
    const isPhase = phase === "roll" || phase === "finished";
    return fits && positions && isPhase ? (raw as SnakesLaddersState) : null;
  },

  actions: ({ state, playerId }) =>
    state.phase === "roll" && state.turn === playerId ? [{ type: "roll" }] : [],

  choose: () => ({ type: "roll" }),

  assess({ state, playerId }) {
    const { players, positions, lastMove } = state;
    const placeOf = (player: number) => positions[player] ?? 0;
    const best = Math.max(...players.filter((player) => player !== playerId).map(placeOf));
    const standing = clamp((placeOf(playerId) - best) / FINAL_SQUARE, -1, 1);
    const climbed = lastMove?.player === playerId && lastMove.transition === "ladder";
    return climbed ? { standing, gain: true } : { standing };
  },
};
