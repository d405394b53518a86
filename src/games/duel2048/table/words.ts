/*
 * Turns a state into the words the player reads or hears: tile numbers, the status line, practice
 * progress, the spoken board and the reason for a result. The functions only read the state and
 * the table, and take their wording from the table's texts by key. The status line tries the
 * practice line first and uses the countdown seconds, while the board label joins a summary with
 * the rows. Null means that there is nothing to say, and the caller has to handle it.
 */
import { numberFormat } from "@/core/format";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { SIDE } from "../board";
import { type Duel2048State, racerOf } from "../state";

/**
 * Names just what these texts need from the table. The table's class imports this code, so
 * importing that class here would make a circle.
 */
export interface Table extends BaseGameModule<Duel2048State> {
  canSlide(state: Duel2048State): boolean;
  timeUp(state: Duel2048State): boolean;
  readonly isSending: boolean;
}

/**
 * False as long as there is no host.
 */
export const isSolo = ({ host }: Pick<Table, "host">) => host?.mode === "solo";

/** Tiles have no thousands separators. */
export function tileText({ host }: Pick<Table, "host">, value: number): string {
  // For example, 2048 is not written as 2,048. Until there is a host, the locale is fa.
  return numberFormat(host?.locale ?? "fa", { useGrouping: false }).format(value);
}

export function statusText(table: Table, state: Duel2048State): string {
  const { phase } = state;
  if (isSolo(table)) {
    const practice = practiceLine(table, state);
    if (practice) return practice;
    if (phase !== "finished") return table.text("ui.solo.status");
    const score = table.counted("ui.score", racerOf(state, state.players[0]!).score);
    return table.joined(score, table.text("ui.solo.finished"));
  }
  if (phase === "finished") return table.text("ui.finished");
  if (phase === "starting") {
    return table.text("ui.countdown", { seconds: table.fmt()(secondsToStart(table, state)) });
  }
  // The order matters from here on. A slide may still be under way when time runs out, and closing
  // then wins. The board also stays playable in the state during sending, so that check must come
  // before canSlide.
  if (table.timeUp(state)) return table.text("ui.closing");
  if (table.isSending) return table.text("ui.sending");
  if (table.canSlide(state)) return table.text("ui.yourRace");
  const { myPlayer } = state;
  // Spectators, who have no player of their own, get the text about the rivals' race.
  const isDone = myPlayer !== null && table.controls(myPlayer) && racerOf(state, myPlayer).finished;
  return table.text(isDone ? "ui.runDone" : "ui.rivalRace");
}

/** The seconds until the start, at least 1. */
export function secondsToStart(table: Table, { clock }: Duel2048State): number {
  // Rounds up: 2100 ms left gives 3, and a start that is already due still gives 1. Without a
  // clock the result is 0.
  return clock ? Math.max(1, Math.ceil((clock.closesAtMs - table.serverNow()) / 1000)) : 0;
}

/** The progress of the current practice position, or null outside practice. */
export function practiceLine(table: Table, state: Duel2048State): string | null {
  const active = state.soloPractice?.active;
  if (!active) return null;
  const { position, target, best, newBest } = active;
  const { moveNumber, endReason } = state;
  const number = table.fmt();
  const tile = tileText(table, target);
  const line = (key: string, options: object) =>
    table.text(`ui.solo.practice.${key}`, { tile, ...options });
  if (endReason === "practice_goal") {
    const moves = table.counted("ui.solo.moves", moveNumber);
    if (newBest) return line("reachedNew", { moves });
    // If no best is known, this run's own number of moves takes its place.
    return line("reached", { moves, best: number(best ?? moveNumber) });
  }
  if (endReason === "practice_stuck") return line("stuck", {});
  const lesson = table.text(`ui.solo.practice.lessons.${position}`);
  // Positions count from 0, but the player sees them from 1.
  return line("active", { n: number(position + 1), lesson });
}

/** The four rows of the player's board as text. Empty for spectators. */
export function rowsText(table: Table, { privateBoard }: Duel2048State): string {
  const rows = Array.from({ length: privateBoard.length / SIDE }, (_, row) => {
    // The board is one flat list, row after row: row 1 is cells 4 to 7.
    const cells = privateBoard.slice(row * SIDE, (row + 1) * SIDE);
    const [a, b, c, d] = cells.map((value) =>
      value > 0 ? tileText(table, value) : table.text("ui.a11y.empty"),
    );
    return table.text("ui.a11y.row", { n: table.fmt()(row + 1), a, b, c, d });
  });
  return rows.join(" ");
}

export function boardLabel(table: Table, state: Duel2048State): string {
  const { myPlayer, privateBoard } = state;
  if (myPlayer === null || privateBoard.length === 0) return table.text("ui.a11y.hidden");
  const { score, moves } = racerOf(state, myPlayer);
  const number = table.fmt();
  const summary = { score: number(score), count: moves, moves: number(moves) };
  const parts = [table.text("ui.a11y.board"), table.text("ui.a11y.summary", summary)];
  return [...parts, rowsText(table, state)].join(". ");
}

/** Explains what decided the race. Null if it wasn't played to its end. */
export function deciderText(table: Table, state: Duel2048State): string | null {
  const { players, winner, endReason } = state;
  if (winner === null || (endReason !== "complete" && endReason !== "deadline")) return null;
  // A draw has no winner, so the first player stands in. The draw text then needs only that
  // player's score and tile.
  const first = winner === "draw" ? players[0]! : winner;
  const second = players.find((player) => player !== first)!;
  const [best, other] = [racerOf(state, first), racerOf(state, second)];
  const number = table.fmt();
  const score = number(best.score);
  if (winner === "draw") {
    return table.text("ui.decider.draw", { score, tile: tileText(table, best.largest) });
  }
  // Equal scores with a winner mean that the largest tile decided: at 1200 each, a 256 beats a
  // 128, and the text names both tiles.
  if (best.score === other.score) {
    const tiles = { winner: tileText(table, best.largest), loser: tileText(table, other.largest) };
    return table.text("ui.decider.tile", { score, ...tiles });
  }
  return table.text("ui.decider.score", { winner: score, loser: number(other.score) });
}
