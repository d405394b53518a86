import type { TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { activeRivals } from "../ranking";
import type { CornersState } from "../rules";
import { type CornersGhost, type CornersSelection, placementsOfPiece } from "./selection";

export interface CornersTable extends BaseGameModule<CornersState> {
  readonly selection: CornersSelection | null;
  readonly ghost: CornersGhost | null;
  /** Whether the selected piece fits anywhere in its current orientation. */
  selectionFits(state: CornersState): boolean;
}

export function present(table: CornersTable): TablePresentation<CornersState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        metric: table.seatMetric("ui.points", state.scores[playerId] ?? 0),
        ...(state.turn === null && { detail: handLine(table, state, seat) }),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    guidance: (state) => (table.isOwnTurn(state) ? table.playTip(tipFor(table, state)) : null),
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) => table.outcomeOf(state, table.text(`ui.reason.${reasonOf(state)}`)),
  };
}

/** The state says "blocked" when others got stuck, even if the winner placed every piece. */
function reasonOf({ endReason, winner, players, remaining }: CornersState): string {
  const hand = remaining[players.indexOf(winner as PlayerId)];
  return endReason === "blocked" && hand?.length === 0 ? "all_placed" : (endReason ?? "blocked");
}

function handLine(table: CornersTable, { remaining, stuck }: CornersState, seat: number): string {
  const left = remaining[seat]!.length;
  if (left === 0) return table.text("ui.done");
  return stuck.includes(seat) ? table.text("ui.out") : table.counted("ui.pieces", left);
}

function statusOf(
  table: CornersTable,
  state: CornersState,
): ReturnType<TablePresentation<CornersState>["status"]> {
  const { turn, players, remaining, stuck, lastPiece } = state;
  const { selection, ghost } = table;
  if (turn === null) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.placing") };
  if (!table.isOwnTurn(state)) {
    const own = players.indexOf(table.actingSeat() ?? -1);
    if (own < 0) return null;
    if (remaining[own]!.length === 0) return { tone: "idle", text: table.text("ui.youDone") };
    return stuck.includes(own) ? { tone: "idle", text: table.text("ui.youAreOut") } : null;
  }
  const alert = (key: string) => ({ tone: "alert" as const, text: table.text(key) });
  const active = (key: string) => ({ tone: "active" as const, text: table.text(key) });
  if (!selection) return alert("ui.noSelection");
  if (ghost) return ghost.fault ? alert(`errors.${ghost.fault}`) : active("ui.confirmHint");
  const seat = players.indexOf(turn);
  if (!table.selectionFits(state)) {
    const turns = placementsOfPiece(state, seat, selection.piece) > 0;
    return alert(turns ? "ui.turnPiece" : "ui.noRoomPiece");
  }
  if (lastPiece[seat] === null) return active("ui.firstPlacement");
  return active(activeRivals(state, seat).length === 0 ? "ui.aloneTurn" : "ui.coverDot");
}

function tipFor(table: CornersTable, state: CornersState): string {
  const { selection, ghost } = table;
  const seat = state.players.indexOf(state.turn!);
  if (ghost && ghost.fault === null) return "confirm";
  if (selection && !table.selectionFits(state)) {
    return placementsOfPiece(state, seat, selection.piece) > 0 ? "turnPiece" : "changePiece";
  }
  if (state.lastPiece[seat] === null) return "start";
  return selection ? "fit" : "corner";
}

function lastMoveText(table: CornersTable, { lastMove }: CornersState): string | null {
  if (!lastMove) return null;
  const [row, col] = lastMove.cells[0]!;
  const facts = { ...table.about(lastMove.player), piece: lastMove.piece };
  return table.cellText("ui.a11y.lastMove", { row, col }, facts);
}

/** The accessible name of the board. */
export function describeBoard(table: CornersTable, state: CornersState): string {
  const number = table.fmt();
  const scores = state.players.map((player, seat) =>
    table.text("ui.a11y.seatScore", {
      ...table.about(player),
      score: number(state.scores[player] ?? 0),
      pieces: number(state.remaining[seat]!.length),
    }),
  );
  const list = scores.join(table.text("ui.a11y.listSeparator"));
  const facts = [table.text("ui.a11y.summary", { turn: table.turnTitle(state), scores: list })];
  if (table.selection && table.mayAct(state)) {
    const { piece } = table.selection;
    const seat = state.players.indexOf(state.turn!);
    const count = number(placementsOfPiece(state, seat, piece));
    facts.push(table.text("ui.a11y.selection", { piece, count }));
  }
  const last = lastMoveText(table, state);
  return [...facts, ...(last ? [last] : [])].join(". ");
}
