/*
 * Plays the bot's forced roll and rates how its player stands in the race. It works on a narrow
 * view of the state, which `isView` checks before the other methods use it.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import type { BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { FINAL_SQUARE } from "./board";
import type { LastMove, SnakesLaddersState } from "./rules";

type Roll = { type: "roll" };

type View = Pick<SnakesLaddersState, "players" | "turn" | "phase" | "positions"> & {
  lastMove: Pick<LastMove, "player" | "transition"> | null;
};

/** The only possible move is to roll, so all levels play the same. */
export const strategy: BotStrategy<View, Roll> = {
  gameId: "snakesladders",

  // Hands back the same object, not a copy.
  readState: (raw) => (isView(raw) ? raw : null),

  actions: ({ state, playerId }) =>
    state.phase === "roll" && state.turn === playerId ? [{ type: "roll" }] : [],

  choose: () => ({ type: "roll" }),

  assess({ state, playerId }) {
    const { players, positions, lastMove } = state;
    // The view check doesn't tie positions to the listed players, so a missing one counts as the
    // start.
    const placeOf = (player: number) => positions[player] ?? 0;
    const best = Math.max(...players.filter((player) => player !== playerId).map(placeOf));
    // 40 against a best rival on 55 gives -0.15. Clamping matters because the view check sets no
    // upper limit of 100 for positions.
    const standing = clamp((placeOf(playerId) - best) / FINAL_SQUARE, -1, 1);
    const climbed = lastMove?.player === playerId && lastMove.transition === "ladder";
    return climbed ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2, 4),
  turn: nullOr(isCount),
  phase: oneOf("roll", FINISHED_PHASE),
  positions: entriesOf(isCount),
  lastMove: nullOr(fields({ player: isCount, transition: oneOf(null, "ladder", "snake") })),
});
