/*
 * Builds what the runtime shows about a match outside the arena: each seat's wins, the seats still
 * to throw, guidance, the last move and the outcome. `present` returns functions, so a value is
 * worked out from the state passed to it, while reveal progress and the local player come from the
 * table. `ruleLine` also supplies the table's own hint, so both explain a round in the same words.
 */
import type { TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { RpsState } from "../rules";
import { decidingRound } from "./match";

export interface RpsTable extends BaseGameModule<RpsState> {
  readonly isRevealing: boolean;
  /** The player who can throw on this device now, or null. */
  picker(state: RpsState): PlayerId | null;
}

export function present(table: RpsTable): TablePresentation<RpsState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        metric: table.seatMetric("ui.unit.wins", state.scores[playerId] ?? 0),
      })),
    // Throws are simultaneous, so two seats can be active at once. If players are [1, 2] and only
    // player 2 has thrown, this gives [0].
    activeSeats: ({ phase, players, chosen }) =>
      phase === FINISHED_PHASE
        ? []
        : players.flatMap((player, seat) => (chosen[player] ? [] : [seat])),
    status: () => null,
    meanwhile: () => (table.isRevealing ? table.text("ui.revealing") : null),
    guidance: (state) =>
      table.picker(state) === null ? null : table.playTip(state.lastRound ? "again" : "choose"),
    // Hide the last round's text as soon as a player has thrown in the new round.
    lastMove: ({ lastRound, chosen, players }) =>
      lastRound && !players.some((player) => chosen[player])
        ? ruleLine(table, lastRound.choices, lastRound.winner)
        : null,
    outcome: (state) => table.outcomeOf(state, summaryOf(table, state)),
  };
}

function summaryOf(table: RpsTable, state: RpsState): string {
  const number = table.fmt();
  const { players, winner, scores, endReason } = state;
  // Without a numeric winner, the score is given in seat order. Otherwise `a` is the winner's
  // score, even if the winner sits second.
  const first = typeof winner === "number" ? winner : players[0]!;
  const second = players.find((player) => player !== first)!;
  const score = { a: number(scores[first] ?? 0), b: number(scores[second] ?? 0) };
  const decider = decidingRound(state);
  return table.joined(
    table.text("ui.finalScore", score),
    // Reasons without a text on this device are omitted.
    table.text(`ui.reason.${endReason ?? "rounds"}`, { defaultValue: "" }),
    ...(decider === null ? [] : [table.text("ui.decidedIn", { n: number(decider) })]),
  );
}

/** Explains the result of the round. */
export function ruleLine(
  table: RpsTable,
  choices: Record<PlayerId, string>,
  winner: PlayerId | null,
): string {
  // The winning throw is enough to pick the text: rock against scissors uses `ui.beats.rock`.
  if (winner !== null) return table.text(`ui.beats.${choices[winner]}`);
  // In a tie both entries hold the same throw, so the first one will do.
  const choice = table.text(`ui.a11y.${Object.values(choices)[0]}`);
  return table.text("ui.sameThrow", { choice });
}
