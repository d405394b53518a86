/*
 * Turns the state of a duel or a solo run into the texts around the board: seats, status, last
 * move, tips and outcome. `present` returns functions that read the table when they are called, so
 * a changed selection counts from the next call on. The wording comes from the table's text keys,
 * some of which differ for solo runs.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Match3LastMove, Match3State } from "../state";

/** The part of the table that the texts need. */
export interface Table extends BaseGameModule<Match3State> {
  readonly selected: number | null;
}

/**
 * A table without a host counts as a duel.
 */
const isSolo = ({ host }: Table) => host?.mode === "solo";

export function present(table: Table): TablePresentation<Match3State> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        // A solo seat gets no separate points metric, as its detail already holds the score.
        if (isSolo(table)) return { seat, playerId, detail: runText(table, state) };
        const metric = table.seatMetric("ui.unit.points", state.scores[playerId] ?? 0);
        const left =
          state.phase === FINISHED_PHASE ? {} : { detail: swapsLeft(table, state, playerId) };
        return { seat, playerId, metric, ...left };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    lastMove: ({ lastMove }) => lastMove && moveText(table, lastMove),
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(table.selected === null ? "line" : "next") : null,
    // `endReason` can be null, and the fallback keeps the text key valid.
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "complete"}`)),
  };
}

function runText(table: Table, { scores, players, goals }: Match3State): string {
  const number = table.fmt();
  const n = number(scores[players[0]!] ?? 0);
  if (!goals) return table.text("ui.solo.score", { n });
  const { done, total } = goals;
  return table.text("ui.solo.scoreGoals", { n, done: number(done.length), total: number(total) });
}

function swapsLeft(table: Table, { turnsLeft }: Match3State, player: PlayerId): string {
  const left = turnsLeft[player] ?? 0;
  // A single swap has its own wording; other numbers, 0 included, go through `counted`.
  return left === 1 ? table.text("ui.lastSwap") : table.counted("ui.swapsLeft", left);
}

function statusOf(table: Table, state: Match3State): TableStatus | null {
  const { lastMove, goals, turn } = state;
  if (turn === null) return null;
  const isOwnTurn = table.isOwnTurn(state);
  // Compared with null because cell 0 is a valid selection. This comes before goals and the last
  // move, since the player is in the middle of a swap.
  if (isOwnTurn && table.selected !== null) {
    return { text: table.text("ui.secondHint"), tone: "active" };
  }
  // Before the first swap only the player on turn gets a hint; for the other there is no status.
  if (!lastMove) return isOwnTurn ? { text: table.text("ui.firstHint"), tone: "active" } : null;
  // One swap can reach several goals, such as `tripleChain` and `swift500` together, but only the
  // first is named. Duels have no goals, hence the empty list.
  const [goal] = goals?.fresh ?? [];
  if (goal) {
    const text = table.text("ui.solo.goalDone", { goal: table.text(`ui.solo.goals.${goal}`) });
    return { text, tone: "active" };
  }
  return { text: moveText(table, lastMove), tone: "idle" };
}

function moveText(table: Table, { player, points, steps, refreshed }: Match3LastMove): string {
  const number = table.fmt();
  // `chains` is the formatted number of steps, `count` the plain one.
  const brought = table.text(isSolo(table) ? "ui.lastMove" : "ui.lastMoveBy", {
    ...table.about(player),
    n: number(points),
    chains: number(steps.length),
    count: steps.length,
  });
  return table.joined(brought, refreshed && table.text("ui.refreshed"));
}
