/*
 * Turns a dominoes state into the words around the table: seat figures, status line, tips, last
 * move, outcome and the board's accessible name. `present` bundles most of these as callbacks that
 * receive the state anew on each call, so nothing is remembered here. Questions about the hand,
 * such as whether the player must draw, go to the table. The tile names and the last-move text are
 * shared by several of these outputs.
 */
import { unbroken } from "@/core/joinForLocale";
import type { TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { DominoesState } from "../rules";
import { type ChainEnd, canonical, type DominoTile } from "../tiles";

export interface DominoesTable extends BaseGameModule<DominoesState> {
  handOf(state: DominoesState): readonly DominoTile[];
  /** False while tiles are missing: they arrive later, or a shared device is being passed on. */
  isHandComplete(state: DominoesState): boolean;
  /** True if the player can only draw from the boneyard. */
  mustDraw(state: DominoesState): boolean;
  /**
   * Its length selects the wording in statusOf and tipFor, so it must hold at most two ends.
   */
  chosenEnds(state: DominoesState): readonly ChainEnd[];
}

export function present(table: DominoesTable): TablePresentation<DominoesState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const pips = state.pipTotals?.[playerId];
        // Once pip totals exist they replace the tile count. The test is for undefined, so a total
        // of 0 is still shown as pips.
        const metric =
          pips === undefined
            ? table.seatMetric("ui.unit.tiles", state.handCounts[playerId] ?? 0)
            : table.seatMetric("ui.unit.pips", pips);
        return { seat, playerId, metric };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    guidance(state) {
      const tip = table.isOwnTurn(state) ? tipFor(table, state) : null;
      return tip === null ? null : table.playTip(tip);
    },
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) => table.outcomeOf(state, reasonLine(table, state)),
  };
}

function statusOf(
  table: DominoesTable,
  state: DominoesState,
): ReturnType<TablePresentation<DominoesState>["status"]> {
  const { turn, chain, openingTile } = state;
  if (turn === null) return null;
  const opening = { name: table.isolatedName(turn), tile: tileName(table, openingTile) };
  if (!table.isOwnTurn(state)) {
    if (chain.length > 0) return { tone: "waits", text: table.text("ui.waitingTurn", opening) };
    return { tone: "idle", text: table.text("ui.opening", opening) };
  }
  // Comes before the question of drawing: with tiles still missing, a hand could wrongly seem to
  // have nothing that fits.
  if (!table.isHandComplete(state)) return null;
  if (chain.length === 0) return { tone: "active", text: table.text("ui.openingYou", opening) };
  if (table.mustDraw(state)) return { tone: "alert", text: table.text("ui.mustBuy") };
  const ends = table.chosenEnds(state);
  const keys = { left: "ui.chooseLeftEnd", right: "ui.chooseRightEnd" };
  // Two ends ask for a choice, one names that end, and none asks for a tile.
  const key = ends.length > 1 ? "ui.chooseEitherEnd" : ends[0] ? keys[ends[0]] : "ui.placeTile";
  return { tone: "active", text: table.text(key) };
}

function tipFor(table: DominoesTable, state: DominoesState): string | null {
  if (!table.isHandComplete(state)) return null;
  if (state.chain.length === 0) return "first";
  if (table.mustDraw(state)) return "draw";
  // The number of ends is the index: 0 gives "match", 1 gives "oneEnd" and 2 gives "end".
  return ["match", "oneEnd", "end"][table.chosenEnds(state).length]!;
}

export function tileName(table: DominoesTable, tile: DominoTile | null): string {
  if (!tile) return "";
  const number = table.fmt();
  // Gives a tile the same name whichever way round it lies in the chain.
  const [a, b] = canonical(tile);
  return a === b
    ? table.text("ui.tileDouble", { n: number(a) })
    : table.text("ui.tileName", { a: number(a), b: number(b) });
}

function lastMoveText(table: DominoesTable, { lastMove }: DominoesState): string | null {
  if (!lastMove) return null;
  const { name, you } = table.about(lastMove.player);
  if (lastMove.type === "draw") return table.text(you ? "ui.youDrew" : "ui.drew", { name });
  return table.joined(name, tileName(table, lastMove.tile));
}

/** All players who share the first place. */
export function leadersOf({ rankings, tiers, winner }: DominoesState): PlayerId[] {
  // Without rankings the winner stands alone. The type check, unlike a test for truth, also
  // accepts a player with the id 0.
  if (!rankings?.length) return typeof winner === "number" ? [winner] : [];
  // The first tier holds the number of players in first place: with tiers [2, 1], the first two of
  // the rankings lead. Without tiers, one does.
  return rankings.slice(0, tiers?.[0] ?? 1);
}

/** Lists the remaining pips when the game was blocked or several players lost. */
function reasonLine(table: DominoesTable, state: DominoesState): string {
  const { endReason, rankings, pipTotals, players, winner } = state;
  const blocked = endReason === "blocked";
  // A blocked game with a shared first place gets its own wording.
  const level = blocked && leadersOf(state).length > 1;
  const reason = table.text(level ? "ui.blockedLevel" : `ui.reason.${endReason ?? "domino"}`);
  // A blocked game lists everyone's pips. After a domino the winner is left out, and with only two
  // players there is no list at all, since just one loser remains.
  const listsPips = blocked || (endReason === "domino" && players.length > 2);
  if (!pipTotals || !listsPips) return reason;
  const number = table.fmt();
  // Rankings set the order of the list; the seating order is used if there are none.
  const list = (rankings?.length ? rankings : players)
    .filter((player) => blocked || player !== winner)
    .map((player) =>
      unbroken(
        table.text("ui.pipsOf", { ...table.about(player), n: number(pipTotals[player] ?? 0) }),
      ),
    );
  return table.text("ui.pipSummary", { reason, list: list.join(table.text("ui.pipsJoin")) });
}

/** The accessible name of the board. */
export function describeBoard(table: DominoesTable, state: DominoesState): string {
  const number = table.fmt();
  const facts = [table.text("ui.a11y.board"), table.turnTitle(state)];
  // The values of both ends are named only once the chain has ends.
  if (state.ends) {
    for (const [end, name] of [
      ["left", "ui.endLeft"],
      ["right", "ui.endRight"],
    ] as const) {
      const value = { end: table.text(name), n: number(state.ends[end]) };
      facts.push(table.text("ui.endWithValue", value));
    }
  }
  const last = lastMoveText(table, state);
  // The last move is added only if there is one, so the joined text has no empty sentence.
  return [...facts, ...(last ? [last] : [])].join(". ");
}
