import type { PlayTip, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { rankName, suitLabel } from "../../cards/cardName";
import { JACK, rankOf } from "../../cards/identity";
import { TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import { type HaftKhabisTable, openActions, playableCards } from "./view";
import { lastMoveLine, statusLine } from "./words";

export function present(table: HaftKhabisTable): TablePresentation<HaftKhabisState> {
  return {
    ...table.presentationBase(),
    seats: ({ players, phase, scores, handCounts }) =>
      players.map((playerId, seat) => {
        const score = phase === FINISHED_PHASE ? scores[playerId] : undefined;
        return {
          seat,
          playerId,
          mark: { kind: "disc" },
          metric:
            score === undefined
              ? table.seatMetric("ui.unit.cards", handCounts[playerId] ?? 0)
              : table.seatMetric("ui.unit.points", score),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      if (state.phase === FINISHED_PHASE) return null;
      const own = table.mayAct(state) ? "active" : "idle";
      const usual = table.owner === state.turn ? own : "waits";
      return { text: statusLine(table, state), tone: state.pendingDraw > 0 ? "alert" : usual };
    },
    lastMove: (state) => lastMoveLine(table, state),
    guidance: (state) =>
      table.isOwnTurn(state) && table.hand.complete ? tipFor(table, state) : null,
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "empty_hand"}`)),
  };
}

function tipFor(table: HaftKhabisTable, state: HaftKhabisState): PlayTip | null {
  const { selection, hand } = table;
  const { pendingDraw, topCard } = state;
  if (selection) {
    const rank = rankOf(selection.card);
    if (rank === JACK && !selection.suit) return table.playTip("suit");
    if (rank === TWO && selection.target === null) return table.playTip("target");
    const mayCall = hand.cards.length === 2 && !selection.declared;
    return table.playTip(mayCall ? "lastCard" : "confirm");
  }
  if (openActions(table).some(({ type }) => type === "catch_last_card")) {
    return table.playTip("catch");
  }
  const playable = playableCards(table).size > 0;
  if (pendingDraw > 0) {
    return table.playTip(playable ? "seven" : "penalty", { n: table.fmt()(pendingDraw) });
  }
  if (state.phase === "drawn") return table.playTip("drawn");
  if (!playable) return table.playTip("draw");
  const facts = { suit: suitLabel(table, state.suit), rank: rankName(table, topCard) };
  return table.playTip(rankOf(topCard) === JACK ? "afterJack" : "match", facts);
}
