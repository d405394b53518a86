/*
 * Turns a game state into the texts around the board: seat details, status, last move, tip and
 * outcome. `present` returns functions that read the state they are given, while the table
 * supplies translations, number formats and what the viewer may do. A null result means that there
 * is nothing to say. The wording of a break is shared by the last move and the final result.
 */
import { numberFormat } from "@/core/format";
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { WobblyTowerState } from "../rules";
import { TOWER_FLOORS } from "../tower";

interface TowerTable extends BaseGameModule<WobblyTowerState> {
  isDropping(): boolean;
}

/**
 * Both players place the same number of floors in a full tower, so each seat's count is shown out
 * of half the total.
 */
const FLOORS_EACH = TOWER_FLOORS / 2;
const METRES = { minimumFractionDigits: 1, maximumFractionDigits: 2 };
/** After this many drops, the tip explains the marks. */
const LEARNED_DROPS = 3;

export function present(table: TowerTable): TablePresentation<WobblyTowerState> {
  return {
    ...table.presentationBase(),
    meanwhile: () => (table.isDropping() ? table.text("ui.status.sent") : null),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: table.text("ui.drift", { value: metres(table, state.drift[seat]!) }),
        metric: table.seatMetric(
          "ui.unit.floors",
          state.floors.filter((floor) => floor.seat === seat).length,
          FLOORS_EACH,
        ),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => (state.turn === null ? null : statusOf(table, state)),
    lastMove: (state) => landingText(table, state),
    guidance: (state) =>
      table.isOwnTurn(state)
        ? table.playTip(state.moveSeq < LEARNED_DROPS ? "drop" : "marks")
        : null,
    outcome: (state) =>
      state.winner === null
        ? null
        : table.outcomeOf(state, table.joined(...reasonsOf(table, state))),
  };
}

function statusOf(table: TowerTable, state: WobblyTowerState): TableStatus {
  // The number of the floor to be dropped next: with 4 floors placed, it is 5.
  const n = table.fmt()(state.floors.length + 1);
  // Comes first because the state may still give the turn to this player after the drop was sent,
  // and the line would ask for another one.
  if (table.isDropping()) return { tone: "idle", text: table.text("ui.status.sent") };
  if (table.spectating()) return { tone: "idle", text: table.text("ui.status.watching", { n }) };
  if (!table.controls(state.turn)) {
    return { tone: "idle", text: table.text("ui.status.waiting", { n }) };
  }
  const line = state.floors.length === 0 ? "first" : "aim";
  return { tone: "active", text: table.text(`ui.status.${line}`, { n }) };
}

export function landingText(table: TowerTable, state: WobblyTowerState): string | null {
  const { lastDrop, floors } = state;
  if (!lastDrop) return null;
  const number = table.fmt();
  const n = number(floors.length);
  if (!lastDrop.stood)
    return table.joined(table.text("ui.landed.fell", { n }), breakText(table, state));
  // The sign only tells left from right, and the text gives the distance alone. Just an exact 0
  // counts as centred.
  const offset = Math.abs(lastDrop.offset);
  return offset === 0
    ? table.text("ui.landed.centred", { n })
    : table.text("ui.landed.stood", { n, offset: number(offset) });
}

function breakText(table: TowerTable, { collapse }: WobblyTowerState): string | null {
  if (!collapse) return null;
  // Joint 0 lies between the base and the lowest floor, so there is no floor below it to speak of.
  if (collapse.joint === 0) return table.text("ui.result.brokeBase");
  // Joints count from 0 and floors in the text from 1: a break at joint 2 names floor 3, the
  // lowest one above the break.
  return table.text("ui.result.broke", { n: table.fmt()(collapse.joint + 1) });
}

function reasonsOf(table: TowerTable, state: WobblyTowerState): (string | null)[] {
  const { endReason, winner, players, drift } = state;
  // A missing `endReason` is treated as a collapse, here and in the choice of the detail below.
  // Both defaults have to agree, or the reason and its detail would contradict each other.
  const reason = winner === "draw" ? "ui.drawReason" : `ui.reason.${endReason ?? "collapse"}`;
  const [first, second] = players.map((player) => table.isolatedName(player));
  const [firstDrift, secondDrift] = drift.map((sum) => metres(table, sum));
  const drifts = { first, firstDrift, second, secondDrift };
  // Functions, so that just the text for the actual reason is built. A reason without an entry
  // gives no detail.
  const detail = {
    collapse: () => breakText(table, state),
    summit: () => table.text("ui.result.drift", drifts),
  }[endReason ?? "collapse"];
  return [table.text(reason), detail?.() ?? null];
}

function metres(table: TowerTable, centimetres: number): string {
  // Centimetres become metres with one or two decimals: 300 gives 3.0 and 125 gives 1.25, in the
  // digits of the locale. Without a host, the locale is `fa`.
  return numberFormat(table.host?.locale ?? "fa", METRES).format(centimetres / 100);
}
