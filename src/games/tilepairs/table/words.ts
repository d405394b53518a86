/*
 * Turns the state of a tile-pairs game and its table into the texts a player reads: the status
 * line, the label of the board, times and the final result. Texts are looked up by key through the
 * table, and counts and times pass through its formatter first. The status line takes the first
 * situation that applies and falls back to the prompt for a first tile. A hint is checked against
 * the current tiles before it is put into words. The functions keep no state of their own.
 */
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BoardTargets } from "@/runtime/scene/boardTargets";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import {
  columnOf,
  HINT_LIMIT,
  isMatchingPair,
  rowOf,
  samePair,
  type TilePair,
  type Tiles,
} from "../board";
import { pairsOf, type TilePairsState } from "../state";
import type { BoardReader } from "./ownBoard";
import { hasOwnBoard, type Picks, tilesToPick } from "./picks";

export interface Table extends BaseGameModule<TilePairsState> {
  readonly picks: Picks;
  /** The last hint that was announced. */
  readonly shownHint: TilePair | null;
  readonly reader: BoardReader;
  readonly targets: BoardTargets | null;
  canPick(state: TilePairsState): boolean;
  /** Whether the player can ask for a hint or undo a move. */
  canAsk(state: TilePairsState): boolean;
}

export const isSolo = ({ host }: Pick<Table, "host">) => host?.mode === "solo";
/**
 * A missing host or lifecycle gives undefined, which the comparison with true counts as not
 * paused.
 */
export const isPaused = ({ host }: Pick<Table, "host">) => host?.soloLifecycle?.paused() === true;

/** The current hint, or null if its pair can't be taken any more. */
export function standingHint(tiles: Tiles, { myHint }: TilePairsState): TilePair | null {
  return myHint && isMatchingPair(tiles, myHint) ? myHint : null;
}

export const hintsLeft = ({ myHintsUsed }: TilePairsState) => HINT_LIMIT - myHintsUsed;

export function statusText(table: Table, state: TilePairsState): string {
  const { phase, privateBoard } = state;
  const { picks } = table;
  // An empty board in a race means there are no tiles to pick yet, so this comes before the
  // prompts that need them.
  if (phase === "race" && !table.spectating() && privateBoard.length === 0) {
    return table.text(table.reader.hasFailed ? "ui.privateFailed" : "ui.loadingBoard");
  }
  if (phase === FINISHED_PHASE) {
    return isSolo(table) ? clearedText(table, state) : table.text("ui.complete");
  }
  if (table.spectating()) return table.text("ui.watching");
  if (isPaused(table)) return table.text("ui.solo.paused");
  if (phase === "starting") return table.text("ui.starting");
  // Sending shows for a queued pick, or when only one of pending and sent is set. With both set,
  // the player already gets the prompts for the next pick.
  if (picks.queued || table.pending !== (picks.sent !== null)) return table.text("ui.sending");
  if (picks.selected !== null) return table.text("ui.pickSecond");
  const hint = standingHint(tilesToPick(privateBoard, picks), state);
  const isHintShown = hint !== null && picks.sent === null && samePair(hint, table.shownHint);
  return isHintShown ? hintText(table, state, hint) : table.text("ui.pickFirst");
}

export function symbolText(table: Table, kind: number): string {
  return table.text(`ui.symbols.${kind}`);
}

/**
 * The pair must still be on the board, which statusText ensures through standingHint. Row and
 * column 0 read as 1.
 */
function hintText(table: Table, { privateBoard }: TilePairsState, pair: TilePair): string {
  const number = table.fmt();
  const [a, b] = pair;
  return table.text("ui.hintPair", {
    symbol: symbolText(table, privateBoard[a]!),
    rowA: number(rowOf(a) + 1),
    columnA: number(columnOf(a) + 1),
    rowB: number(rowOf(b) + 1),
    columnB: number(columnOf(b) + 1),
  });
}

export function secondsText(table: Table, ms: number | null): string {
  if (ms === null) return table.text("ui.solo.none");
  // Rounds to whole seconds: 1499 ms gives 1 and 1500 ms gives 2.
  return table.text("ui.solo.seconds", { seconds: table.fmt()(Math.round(ms / 1000)) });
}

export function modeText(table: Table, { solo }: TilePairsState): string {
  return table.text(`ui.solo.${solo?.assisted ? "assisted" : "unassisted"}`);
}

/** Whether the player has just set a new record in a solo game. */
export function isBestTime({ phase, solo }: TilePairsState): boolean {
  if (phase !== FINISHED_PHASE || !solo) return false;
  // The times are compared for equality, so the best time has to include this game already.
  // Assisted games have a best of their own.
  return solo.elapsedMs === (solo.assisted ? solo.assistedBestMs : solo.bestMs);
}

function clearedText(table: Table, state: TilePairsState): string {
  return table.text(`ui.solo.${isBestTime(state) ? "clearedBest" : "cleared"}`, {
    elapsed: secondsText(table, state.solo!.elapsedMs),
    mode: modeText(table, state),
  });
}

export function resultText(table: Table, state: TilePairsState): string {
  const { winner, players, endReason } = state;
  if (winner === null) return "";
  const isDraw = winner === "draw";
  const ranking = isDraw ? players : table.rankingFor(winner, players);
  const number = table.fmt();
  const pairs = ranking.map((player) => number(pairsOf(state, player))).join(" – ");
  // A draw at the deadline has its own text; a result without a reason reads as cleared.
  const key = isDraw && endReason === "deadline" ? "deadlineDraw" : (endReason ?? "cleared");
  // Some reasons come from the server and have no text.
  const reason = table.text(`ui.reason.${key}`, { defaultValue: "" });
  return table.joined(table.text("ui.finalPairs", { pairs }), reason);
}

export function boardLabel(table: Table, state: TilePairsState): string {
  if (table.spectating() || !hasOwnBoard(state)) return statusText(table, state);
  // Taken tiles are null, so [4, null, 4] counts 2.
  const left = state.privateBoard.filter((kind) => kind !== null).length;
  return table.text("ui.a11y.summary", { left: table.fmt()(left) });
}
