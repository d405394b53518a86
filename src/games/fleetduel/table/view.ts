import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { FleetShip } from "../board";
import { type FleetState, fleetOf } from "../rules";
import type { SeaSide } from "./painting";
import type { Staging } from "./staging";

/** The table, with the sea that it shows and the fleet that is laid out at it. */
export interface FleetTable extends BaseGameModule<FleetState> {
  readonly sea: SeaSide;
  readonly staging: Staging;
  /** The fleet is on its way to the referee. */
  readonly isSending: boolean;
}

/** So little of a turn is left when whoever lays out a fleet is warned. */
export const URGENT_MS = 8000;

/** Whose sea is the own one at this table; a spectator sits with the first player. */
export function viewerOf(table: FleetTable, { players }: FleetState): PlayerId {
  return table.actingSeat(players[0]) ?? players[0]!;
}

export function rivalOf(table: FleetTable, state: FleetState): PlayerId {
  const viewer = viewerOf(table, state);
  return state.players.find((player) => player !== viewer)!;
}

/** The ships that the referee has and that are afloat; none for a spectator. */
export function ownFleet(table: FleetTable, state: FleetState): readonly FleetShip[] {
  return fleetOf(state, viewerOf(table, state));
}

/** A fleet is laid out at this table now. */
export function isArranging(table: FleetTable, { phase, turn }: FleetState): boolean {
  return phase === "deploy" && table.controls(turn);
}

export function isUrgent(table: FleetTable, state: FleetState): boolean {
  if (!isArranging(table, state) || table.isSending || table.deadline === null) return false;
  return table.deadline - table.serverNow() <= URGENT_MS;
}

export function seaName(table: FleetTable, state: FleetState, side: SeaSide): string {
  const isMine = side === "mine";
  if (!table.spectating()) return table.text(isMine ? "ui.a11y.seaMine" : "ui.a11y.seaEnemy");
  const owner = isMine ? viewerOf(table, state) : rivalOf(table, state);
  return table.text("ui.a11y.seaOf", { name: table.isolatedName(owner) });
}

/** Columns have letters. */
export function cellName(
  table: BaseGameModule,
  { row, col }: { row: number; col: number },
  content: string,
): string {
  const name = { row: table.fmt()(row + 1), col: "ABCDEFGH"[col] };
  return table.text("ui.a11y.square", { ...name, content });
}
