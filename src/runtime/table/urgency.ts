import { quietly } from "./quietly";
import type { Table } from "./table";
import { controls, spectating } from "./turns";

/** More of the clock left than this is a fresh clock, and worth another warning. */
const FRESH_CLOCK = 0.9;

/** Arms the warning when the turn has just become this device's. */
export function settleUrgency(table: Table): void {
  const mine = urgencyIsMine(table);
  if (mine !== table.urgencyMine) table.urgencyArmed = mine;
  table.urgencyMine = mine;
}

/** Warns once a turn, when the time left falls to the threshold. */
export function checkUrgency(
  table: Table,
  remaining: number,
  threshold: number,
  span: number,
): void {
  if (!table.urgencyMine) return;
  if (remaining > span * FRESH_CLOCK) table.urgencyArmed = true;
  if (!table.urgencyArmed || remaining <= 0 || remaining > threshold) return;
  table.urgencyArmed = false;
  quietly(() => table.host?.haptic("light"));
  quietly(() => table.onTurnUrgent());
}

/** Somebody whom this device plays must act now. */
function urgencyIsMine(table: Table): boolean {
  const { host, state } = table;
  const presentation = table.presentation?.();
  if (!presentation || !state || !host || spectating(table)) return false;
  if (presentation.outcome(state) !== null) return false;
  const active = presentation.activeSeats(state);
  return presentation
    .seats(state)
    .some(({ seat, playerId }) => active.includes(seat) && controls(table, playerId));
}
