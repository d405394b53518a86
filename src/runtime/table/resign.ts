import { RESIGN_INTENT } from "../rules/state";
import { sendCommand } from "./commands";
import { showError } from "./feedback";
import type { Table } from "./table";

const CONFIRM_WITHIN_MS = 2600;

/** The first tap asks, a second one soon after resigns. Answers whether the click was for this. */
export function handleResignClick(table: Table, target: Element, enabled: boolean): boolean {
  const { host } = table;
  if (!enabled || !host || host.match.myPlayerId === null) return false;
  if (!target.closest('[data-action="resign"]')) return false;
  if (table.armedResign) {
    disarmResign(table);
    sendCommand(table, { type: RESIGN_INTENT });
    return true;
  }
  table.armedResign = true;
  showError(table, "ui.resignSure");
  table.resignConfirmTimer = setTimeout(() => disarmResign(table), CONFIRM_WITHIN_MS);
  return true;
}

export function disarmResign(table: Table): void {
  table.armedResign = false;
  if (table.resignConfirmTimer !== null) clearTimeout(table.resignConfirmTimer);
  table.resignConfirmTimer = null;
}
