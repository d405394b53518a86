/*
 * Describes the game to the surrounding runtime: who sits where, which tip to give and how a
 * finished game is reported. present extends the table's common base with functions that compute
 * their answers from the state they are given, so nothing is stored here.
 */
import type { PlayTip, TablePresentation } from "@/runtime/contract";
import { HOME } from "../board";
import { homeCount, othersByProgress, rankingOf, yardCount } from "../race";
import type { LudoState } from "../rules";
import type { Table } from "./words";

export function present(
  table: Table,
  lastMove: (state: LudoState) => string | null,
): TablePresentation<LudoState> {
  // Spread first, so that the entries below take precedence.
  return {
    ...table.presentationBase(),
    seating: "corners",
    seats: ({ players, pieces }) =>
      players.map((playerId, seat) => {
        const own = pieces[playerId]!;
        return {
          seat,
          playerId,
          metric: table.seatMetric("ui.unit.home", homeCount(own), own.length),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    // The dock already shows what to do.
    status: () => null,
    lastMove,
    guidance: (state) => tipFor(table, state),
    outcome(state) {
      const ranking = rankingOf(state);
      const subtitle = endInWords(table, state);
      // A ranking rules out a draw. Without one, the table decides the outcome and compares the
      // other players by progress.
      return ranking.length > 0
        ? { ranking, draw: false, subtitle }
        : table.outcomeOf(state, subtitle, othersByProgress);
    },
  };
}

function tipFor(table: Table, state: LudoState): PlayTip | null {
  const { turn, phase, pieces } = state;
  if (!table.isOwnTurn(state)) return null;
  if (phase === "move") return table.playTip("move");
  const own = pieces[turn!]!;
  // With all pawns in the yard, such as 4 of 4, the tip is about the six; one pawn outside is
  // enough for the ordinary one.
  return table.playTip(yardCount(own) === own.length ? "six" : "roll");
}

function endInWords(table: Table, state: LudoState): string {
  const { endReason, winner, pieces } = state;
  const me = table.actingSeat();
  // The count of pawns at home is for a player who did not win; the winner and an onlooker without
  // a seat get just the reason.
  const own = me !== null && me !== winner ? pieces[me] : undefined;
  return table.joined(
    endReason && table.text(`ui.reason.${endReason}`),
    own &&
      table.text("ui.yourPawnsHome", { n: table.fmt()(own.filter((at) => at === HOME).length) }),
  );
}
