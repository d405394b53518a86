import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { FleetShip } from "../board";
import { type FleetState, fleetOf } from "../rules";
import type { SeaSide } from "./painting";
import type { Staging } from "./staging";

export interface FleetTable extends BaseGameModule<FleetState> {
  readonly sea: SeaSide;
  readonly staging: Staging;
  readonly isSending: boolean;
}

/** Players who are placing a fleet are warned when this much time is left. */
export const URGENT_MS = 8000;

/** The player whose sea counts as `mine` at this table. For spectators, it is the first player. */
export function viewerOf(table: FleetTable, { players }: FleetState): PlayerId {
  return table.actingSeat(players[0]) ?? players[0]!;
}

export function rivalOf(table: FleetTable, state: FleetState): PlayerId {
  const viewer = viewerOf(table, state);
  return state.players.find((player) => player !== viewer)!;
}

/** The player's ships afloat that the referee knows. Empty for spectators. */
export function ownFleet(table: FleetTable, state: FleetState): readonly FleetShip[] {
  return fleetOf(state, viewerOf(table, state));
}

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

/** Columns are named by letters. */
export function cellName(
  table: BaseGameModule,
  { row, col }: { row: number; col: number },
  content: string,
): string {
  const name = { row: table.fmt()(row + 1), col: "ABCDEFGH"[col] };
  return table.text("ui.a11y.square", { ...name, content });
}
