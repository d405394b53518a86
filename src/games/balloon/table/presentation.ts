import type { TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type BalloonState, ROUNDS_TO_WIN } from "../rules";
import { ownPlayer, roundLine } from "./words";

interface BalloonTable extends BaseGameModule<BalloonState> {
  /** The player who can start a count on this device now. */
  starter(state: BalloonState): PlayerId | null;
  /** From the start of a count until the table shows its stop. */
  hasCount(): boolean;
  isRevealing(): boolean;
  /** The status from this player's stop until the result is announced; null at other times. */
  passingText(): string | null;
}

/** The delay before the result covers the last balloon. */
const FINALE_MS = 2000;
const SHORT_FINALE_MS = 800;

export function present(table: BalloonTable): TablePresentation<BalloonState> {
  return {
    ...table.presentationBase(),
    seats: ({ players, scores }) =>
      players.map((playerId, seat) => ({
        seat,
        playerId,
        metric: table.seatMetric("ui.unit.wins", scores[playerId]!, ROUNDS_TO_WIN),
      })),
    activeSeats({ phase, players, chosen }) {
      if (phase === FINISHED_PHASE || table.isMoving() || table.isRevealing()) return [];
      // A stop that is held back or being sent has already ended the player's turn.
      const stopped = table.passingText() === null ? null : ownPlayer(table);
      return players.flatMap((player, seat) =>
        chosen[player] || player === stopped ? [] : [seat],
      );
    },
    // The same text as in `meanwhile`, which is only shown while something moves. Nothing moves
    // while a stop is held back.
    status() {
      const text = table.passingText();
      return text === null ? null : { tone: "idle", text };
    },
    meanwhile: () => table.passingText(),
    lastMove(state) {
      const last = state.rounds.at(-1);
      const isOpen = state.players.every((player) => !state.chosen[player]);
      return last && isOpen ? roundLine(table, state, last) : null;
    },
    guidance: (state) =>
      table.hasCount() || table.starter(state) === null
        ? null
        : table.playTip(state.round > 1 ? "score" : "inflate"),
    finaleMs: ({ endReason }) =>
      endReason === "three_wins" || endReason === "limit" ? FINALE_MS : SHORT_FINALE_MS,
    outcome: (state) =>
      state.winner === null ? null : table.outcomeOf(state, summaryOf(table, state)),
  };
}

function summaryOf(table: BalloonTable, { players, scores, winner, endReason }: BalloonState) {
  const number = table.fmt();
  const first = players.find((player) => player === winner) ?? players[0]!;
  const second = players.find((player) => player !== first)!;
  return table.joined(
    table.text("ui.finalScore", { a: number(scores[first]!), b: number(scores[second]!) }),
    endReason && table.text(`ui.reason.${endReason}`, { defaultValue: "" }),
  );
}
