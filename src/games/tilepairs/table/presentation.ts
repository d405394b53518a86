/*
 * Translates a game state into what the surrounding interface shows: seats, status, tips and
 * outcome. Each function reads the state passed to it, while the tip also depends on the picks
 * held by the table.
 */
import type { PlayTip, TablePresentation } from "@/runtime/contract";
import { pairsOf, type TilePairsState } from "../state";
import { isBestTime, isSolo, resultText, standingHint, statusText, type Table } from "./words";

export function present(table: Table): TablePresentation<TilePairsState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        return { seat, playerId, detail: table.counted("ui.pairs", pairsOf(state, playerId)) };
      }),
    // Nobody waits for a turn in a race, so all seats are active together.
    activeSeats: ({ phase, players }) => (phase === "race" ? players.map((_, seat) => seat) : []),
    status: (state) => {
      if (isSolo(table) && isBestTime(state)) {
        return { text: statusText(table, state), tone: "record" };
      }
      const tone = table.canPick(state) ? "active" : "idle";
      return { text: statusText(table, state), tone };
    },
    guidance: (state) => tipFor(table, state),
    // A solo game has no opponent to compare with, hence no outcome.
    outcome: (state) => (isSolo(table) ? null : table.outcomeOf(state, resultText(table, state))),
  };
}

function tipFor(table: Table, state: TilePairsState): PlayTip | null {
  const { picks } = table;
  // No tip while a pair is being sent. After that the most immediate step wins: finish a
  // selection, then look at a standing hint, then the general advice.
  if (picks.sent || !table.canPick(state)) return null;
  if (picks.selected !== null) return table.playTip("second");
  if (standingHint(state.privateBoard, state)) return table.playTip("repeatHint");
  const { solo } = state;
  return table.playTip(solo && !solo.assisted && solo.undo > 0 ? "assisted" : "free");
}
