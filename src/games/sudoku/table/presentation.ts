/*
 * Turns the game state and the player's unsent input into the texts around the board: seat
 * details, status line, tips, outcome and a description for screen readers. `present` returns
 * callbacks that take the state as an argument and ask for the input when they need it, so nothing
 * is stored here. Solo play differs throughout: it drops the last move and the outcome, and its
 * status line reports the solved grid instead.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import type { Spot } from "@/runtime/grid/spots";
import type { Fill } from "../board";
import { pointsOf, type SudokuState } from "../state";
import { PEN } from "./inks";
import { cellsLeft, clockText, fillText, isMine, isSolo, lastMoveText, type Table } from "./words";

/** The player's input that hasn't been sent or checked yet. */
export interface Intention {
  selected: Spot | null;
  notesMode: boolean;
  /** The digit that is being checked by the server. */
  checking: Fill | null;
}

/**
 * `intention` is a function because the player's input changes after this object is built;
 * `status` and `guidance` call it anew each time.
 */
export function present(table: Table, intention: () => Intention): TablePresentation<SudokuState> {
  const alone = isSolo(table);
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        mark: PEN,
        detail: tallyText(table, state, playerId),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state, intention()),
    // In solo play, the status line already says this.
    lastMove: (state) => (alone ? null : lastMoveText(table, state)),
    guidance(state) {
      // A hint already takes over the status line, so no tip competes with it.
      if (!table.isOwnTurn(state) || state.soloHint) return null;
      const { notesMode, selected } = intention();
      return table.playTip(notesMode ? "notes" : selected ? "digit" : "cell");
    },
    outcome: (state) => (alone ? null : table.outcomeOf(state, reasonText(table, state))),
  };
}

function tallyText(table: Table, state: SudokuState, player: number): string {
  const { scores, mistakes, mistakeLimit } = state;
  const number = table.fmt();
  // A `mistakeLimit` of 0 means that the text without a limit is chosen; `limit` is passed in both
  // cases.
  return table.text(mistakeLimit > 0 ? "ui.cardStat" : "ui.cardStatSolo", {
    points: number(scores[player] ?? 0),
    mistakes: number(mistakes[player] ?? 0),
    limit: number(mistakeLimit),
  });
}

function reasonText(table: Table, { endReason, winner, mistakeLimit }: SudokuState): string {
  // A full grid with a drawn result has a text of its own. Without an `endReason`, the text for
  // `filled` is used.
  const isLevel = endReason === "filled" && winner === "draw";
  const key = isLevel ? "filledDraw" : (endReason ?? "filled");
  return table.text(`ui.reason.${key}`, { mistakes: table.fmt()(mistakeLimit) });
}

/**
 * The first case that applies wins, so the order sets the priority: a solved solo grid, a hint, a
 * digit being checked, the selected cell, notes mode, and finally the last move. On the player's
 * own turn, a selected cell therefore hides the result of the last move.
 */
function statusOf(table: Table, state: SudokuState, intention: Intention): TableStatus | null {
  const { turn, lastMove, soloHint } = state;
  // Must come before the general test for a null `turn`, which would leave a finished solo game
  // without a status.
  if (isSolo(table) && turn === null) return { text: solvedText(table, state), tone: "active" };
  if (turn === null) return null;
  if (soloHint) {
    const unit = table.text(`ui.solo.units.${soloHint.unit ?? "row"}`);
    const key = soloHint.technique === "single" ? "ui.solo.hintSingle" : "ui.solo.hintOnly";
    const digit = table.fmt()(soloHint.digit);
    return { text: table.cellText(key, soloHint, { digit, unit }), tone: "active" };
  }
  const { selected, notesMode, checking } = intention;
  // Both are needed: `checking` supplies the digit and cell to name, and `pending` says that the
  // request is still under way.
  if (table.pending && checking) {
    return { text: fillText(table, "ui.status.checking", checking), tone: "idle" };
  }
  const isOwnTurn = table.isOwnTurn(state);
  if (isOwnTurn && selected) {
    const key = notesMode ? "ui.status.noteSelected" : "ui.status.selected";
    return { text: table.cellText(key, selected), tone: "active" };
  }
  if (isOwnTurn && notesMode) return { text: table.text("ui.status.notes"), tone: "active" };
  const left = cellsLeft(table, state);
  if (!lastMove) {
    if (!isOwnTurn) return { text: left, tone: "idle" };
    return { text: table.joined(table.text("ui.moveHint"), left), tone: "active" };
  }
  const { correct, standIn, player } = lastMove;
  const mine = isMine(table, lastMove);
  const judged = correct ? "correct" : "wrong";
  const key = standIn
    ? correct
      ? "standInCorrect"
      : "standInWrong"
    : judged + (mine ? "Mine" : "");
  const points = table.fmt()(pointsOf(lastMove));
  const text = table.text(`ui.status.${key}`, { ...table.about(player), points, left });
  // Another player's mistake stays calm. The alert tone is for the viewer's own mistake, or for
  // any mistake if there is no `myPlayerId`; the loose comparison covers both null and undefined.
  const isOthers = !mine && table.host?.match.myPlayerId != null;
  return { text, tone: correct || isOthers ? "idle" : "alert" };
}

function solvedText(table: Table, state: SudokuState): string {
  const { mistakes, players, soloHints = 0, soloTime, soloDailyDay } = state;
  const text = table.text("ui.solo.completeWith", {
    mistakes: table.counted("ui.solo.mistakeCount", mistakes[players[0]!]!),
    hints: table.counted("ui.solo.hintCount", soloHints),
  });
  // A missing `soloTime` counts as 0 ms, and then the text ends without a time.
  const { activeMs, bestActiveMs } = soloTime ?? { activeMs: 0, bestActiveMs: null };
  if (activeMs === 0) return text;
  const isBest = activeMs === bestActiveMs;
  // A daily puzzle uses its own line even if the time is also the best one. Otherwise, a time
  // equal to `bestActiveMs` is reported as the new best.
  const key = soloDailyDay !== undefined ? "dailyTime" : isBest ? "timeNewBest" : "timeLine";
  const times = {
    time: clockText(table, activeMs),
    best: clockText(table, bestActiveMs ?? activeMs),
  };
  return table.joined(text, table.text(`ui.solo.${key}`, times));
}

/** Describes the grid for screen readers. */
export function describeGrid(table: Table, state: SudokuState, intention: Intention): string {
  const { selected, notesMode } = intention;
  const facts = [
    table.text("ui.a11y.board"),
    table.text("ui.a11y.legend"),
    cellsLeft(table, state),
    table.turnTitle(state),
  ];
  // The candidates are read out for the selected cell only.
  if (selected) {
    const digits = table.listed(state.candidates[selected.row]![selected.col]!.map(table.fmt()));
    facts.push(table.cellText("ui.a11y.selected", selected, { digits }));
  }
  if (notesMode) facts.push(table.text("ui.a11y.notesOn"));
  const last = lastMoveText(table, state);
  if (last) facts.push(last);
  return facts.join(". ");
}
