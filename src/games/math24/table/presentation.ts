/*
 * Turns the table and its current state into what is shown around the board: seat details, active
 * seats, a status line, tips and the reason for a result. The tip and the active tone both depend
 * on `table.solver`, so they appear and vanish together. A running reveal is read from the table,
 * because the state has already moved on by then.
 */
import type { TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { finishedPiece } from "../arithmetic";
import type { Math24State } from "../rules";
import type { Math24SoloState } from "../session";
import { isSolo, type Math24Table, stageOf } from "./words";

/** How long both answers are shown before the next round or the result. */
export const REVEAL_MS = 1920;

/**
 * The base is spread first, so the members below replace any of the same name.
 */
export function present(table: Math24Table): TablePresentation<Math24State> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        if (isSolo(table)) return { seat, playerId, detail: recordsLine(table, state) };
        const metric = table.seatMetric("ui.unit.points", state.scores[playerId] ?? 0);
        return { seat, playerId, metric };
      }),
    // A seat stays active until its player has submitted, so both can be active at once. With
    // players [7, 9] and submitted { 7: true, 9: false } the result is [1].
    activeSeats: ({ phase, players, submitted }) =>
      phase === FINISHED_PHASE
        ? []
        : players.flatMap((player, seat) => (submitted[player] ? [] : [seat])),
    status: (state) => statusOf(table, state),
    meanwhile: () => (table.isRevealing ? table.text("ui.roundComplete") : null),
    guidance: (state) => (table.solver(state) === null ? null : table.playTip(tipFor(table))),
    outcome(state) {
      if (isSolo(table)) return null;
      const key = `ui.reason.${state.endReason ?? "rounds"}`;
      // Reasons without a text on this device are omitted.
      return table.outcomeOf(state, table.text(key, { defaultValue: "" }));
    },
  };
}

/** Describes the hand for screen readers. */
export function handLine(table: Math24Table, { round, numbers }: Math24State): string {
  const number = table.fmt();
  const hand = numbers.map(number).join(table.text("ui.a11y.listSeparator"));
  return table.text("ui.a11y.summary", { round: number(round), numbers: hand });
}

function recordsLine(table: Math24Table, state: Math24State): string {
  // The cast holds because present calls this for solo tables alone.
  const { unassisted, bestStreak } = (state as Math24SoloState).soloRecords;
  const number = table.fmt();
  return table.text("ui.solo.records", { solved: number(unassisted), best: number(bestStreak) });
}

function statusOf(table: Math24Table, state: Math24State) {
  if (state.phase === FINISHED_PHASE) return null;
  const keys = {
    solve: "ui.solveHint",
    done: isSolo(table) ? "ui.solo.continue" : "ui.waitOpponent",
    reveal: "ui.roundComplete",
    watch: "ui.watching",
    over: "ui.roundComplete",
  };
  const stage = stageOf(table, state);
  // Waiting is a tone for two-player games: after a solo puzzle the player can go on at once, so
  // the tone is idle.
  const others = stage === "done" && !isSolo(table) ? "waits" : "idle";
  return { text: table.text(keys[stage]), tone: table.solver(state) === null ? others : "active" };
}

/**
 * An armed pass outranks the cards. A single card left gives "result" at 24 and "undo" at, say,
 * 14. Otherwise the number of selected cards is the index: 0 gives "first", 1 "second" and 2
 * "operation", so the list relies on at most two selections.
 */
function tipFor({ passArmed, draft }: Math24Table): string {
  if (passArmed) return "pass";
  const { tiles, selected } = draft;
  if (tiles.length === 1) return finishedPiece(tiles) ? "result" : "undo";
  return (["first", "second", "operation"] as const)[selected.length]!;
}
