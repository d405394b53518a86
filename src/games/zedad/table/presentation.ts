/*
 * Turns the game state into the texts and seat details around the board, and into a description
 * for screen readers. `present` returns functions that are given a state, but they also read the
 * table's current selection and pending move, so the same state can yield another status after the
 * player turns the tile. The status and the spoken description share `selectionFacts`, and the
 * last move is worded in one place for both uses.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Selection } from "../board";
import { SEATS } from "../pictures";
import type { ZedadState } from "../rules";
import { legalCellCount } from "./selection";

export interface ZedadTable extends BaseGameModule<ZedadState> {
  readonly selection: Selection;
}

export function present(table: ZedadTable): TablePresentation<ZedadState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        metric: table.seatMetric("ui.unit.points", state.scores[playerId] ?? 0),
        detail: table.counted("ui.gardens", gardensOf(state, playerId)),
        mark: {
          kind: "vector",
          viewBox: "0 0 64 64",
          paths: [SEATS[seat]!.mark],
          color: SEATS[seat]!.color,
        },
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    guidance: (state) => {
      if (!table.isOwnTurn(state)) return null;
      // The tip suggests rotating if the selected tile fits nowhere as it is turned now.
      return table.playTip(legalCellCount(state, table.selection) > 0 ? "connect" : "rotate");
    },
    lastMove: (state) => lastMoveText(table, state),
    // A state without an end reason is worded as "blocked".
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "blocked"}`)),
  };
}

function gardensOf({ gardens }: ZedadState, player: PlayerId): number {
  return gardens.filter(({ owner }) => owner === player).length;
}

/**
 * The first match wins, so the order counts: a finished game has no status, a tile on its way
 * hides the other texts, and spectators are handled before the player's turn is checked.
 */
function statusOf(
  table: ZedadTable,
  state: ZedadState,
): ReturnType<TablePresentation<ZedadState>["status"]> {
  if (state.turn === null) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.placing") };
  if (table.spectating()) {
    return { tone: "waits", text: table.text("ui.watchingHint", table.about(state.turn)) };
  }
  if (!table.isOwnTurn(state)) return { tone: "waits", text: table.text("ui.waitingHint") };
  const facts = selectionFacts(table, state);
  // This concerns the selected tile in its present rotation; another rotation or kind may still
  // fit, so it is an alert and not the end of the game.
  if (legalCellCount(state, table.selection) === 0) {
    return { tone: "alert", text: table.text("ui.noFit", facts) };
  }
  return { tone: "active", text: table.text("ui.selectionStatus", facts) };
}

/**
 * The rotation is counted from 1 for the player, so rotation 0 reads as 1.
 */
function selectionFacts(table: ZedadTable, state: ZedadState) {
  const { selection } = table;
  const number = table.fmt();
  return {
    tile: table.text(`ui.${selection.tile}`),
    rotation: number(selection.rotation + 1),
    count: number(legalCellCount(state, selection)),
  };
}

function lastMoveText(table: ZedadTable, { lastMove }: ZedadState): string | null {
  if (!lastMove) return null;
  const { player, tile, claimedGardens } = lastMove;
  // The tile's name is added to the facts about the player, and both fill the same sentence.
  const facts = { ...table.about(player), tile: table.text(`ui.${tile}`) };
  const laid = table.cellText("ui.a11y.lastMove", lastMove, facts);
  if (claimedGardens.length === 0) return laid;
  const count = table.fmt()(claimedGardens.length);
  return `${laid}. ${table.text("ui.a11y.claimed", { count })}`;
}

/** Describes the board for screen readers. */
export function describeBoard(table: ZedadTable, state: ZedadState): string {
  const number = table.fmt();
  // Scores follow the order of `players`, not whose turn it is; a player without an entry counts
  // as 0.
  const [first, second] = state.players.map((player) => number(state.scores[player] ?? 0));
  const remaining = number(state.remainingGardens);
  const lost = state.deadGardens.length;
  // Parts that do not apply are `false` or `null`, and the filter drops them before joining, so no
  // stray full stops appear.
  return [
    table.text("ui.a11y.summary", { turn: table.turnTitle(state), first, second, remaining }),
    lost > 0 && table.text("ui.a11y.lost", { count: number(lost) }),
    table.text("ui.a11y.selection", selectionFacts(table, state)),
    lastMoveText(table, state),
  ]
    .filter(Boolean)
    .join(". ");
}
