/*
 * Translates the match state into what the surrounding page shows: seats, status line, tips and
 * final ranking. Each callback computes its answer from the state it receives, while selection and
 * ownership are read from the table at the moment of the call.
 */
import type { PlayTip, TableOutcome, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { JACK, KING, QUEEN, rankOf } from "../../cards/identity";
import { sideOfSeat } from "../actions";
import type { ChaharBargState } from "../rules";
import { type CardTable, claimOutcome, selectedPlay } from "./selection";
import { lastMoveLine, statusLine } from "./words";

type Table = CardTable;

/** Delays the result screen, so that the last round's points can be seen. */
export const FINALE_MS = 1800;

export function present(table: Table): TablePresentation<ChaharBargState> {
  const number = table.fmt();
  return {
    ...table.presentationBase(),
    seating: "anticlockwise",
    // The figure beside a player is the hand size during play and the side's match score
    // afterwards, so partners then show the same number. Team labels are added only with four
    // players, as with two each side is one person.
    seats: ({ players, phase, scores, handSizes }) =>
      players.map((playerId, seat) => {
        const side = sideOfSeat(seat);
        const team = { id: `team-${side}`, label: table.text("ui.team", { n: number(side + 1) }) };
        return {
          seat,
          playerId,
          metric:
            phase === FINISHED_PHASE
              ? table.seatMetric("ui.unit.points", scores[side] ?? 0)
              : table.seatMetric("ui.unit.cards", handSizes[seat] ?? 0),
          mark: { kind: "label", text: number(side + 1) },
          ...(players.length > 2 && { team }),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      if (state.phase === FINISHED_PHASE) return null;
      // `idle` is the case where it is the owner's turn but the table doesn't accept a move at the
      // moment.
      const tone = table.owner !== state.turn ? "waits" : table.mayAct(state) ? "active" : "idle";
      return { text: statusLine(table, state), tone };
    },
    lastMove: (state) => lastMoveLine(table, state),
    guidance: (state) => (table.isOwnTurn(state) && table.hand.complete ? tipFor(table) : null),
    // Other endings, such as a resignation, score no last round, so nothing has to stay visible.
    finaleMs: ({ endReason }) => (endReason === "target" ? FINALE_MS : null),
    outcome: (state) => outcomeOf(table, state),
  };
}

function tipFor(table: Table): PlayTip | null {
  const { selected } = table;
  if (!selected) {
    const claim = claimOutcome(table);
    // Warns before a claim that would lose or tie; a winning claim gets the usual card tip.
    return table.playTip(claim === "loses" ? "claimLoss" : claim === "ties" ? "claimTie" : "card");
  }
  if (selectedPlay(table)) return table.playTip("confirm");
  // The selection isn't a legal move yet, so the tip explains how a card of this rank captures.
  const rank = rankOf(selected);
  const isFace = rank === QUEEN || rank === KING;
  return table.playTip(rank === JACK ? "jack" : isFace ? "face" : "sum");
}

/** Derives the sides from `winner`: a match that ends by forfeit has no `winnerTeam`. */
function outcomeOf(table: Table, state: ChaharBargState): TableOutcome | null {
  const { winner, players, endReason } = state;
  if (winner === null) return null;
  const subtitle = table.text(`ui.reason.${endReason ?? "target"}`);
  if (winner === "draw") {
    return { ranking: [...players], draw: true, tiers: [players.length], subtitle };
  }
  const side = sideOfSeat(players.indexOf(winner));
  const isWinner = (seat: number) => sideOfSeat(seat) === side;
  // Each tier counts the players who share a place: [2, 2] with four players, [1, 1] with two. The
  // ranking must list the winners first to match.
  const half = players.length / 2;
  return {
    ranking: [
      ...players.filter((_, seat) => isWinner(seat)),
      ...players.filter((_, seat) => !isWinner(seat)),
    ],
    draw: false,
    tiers: [half, half],
    subtitle,
  };
}
