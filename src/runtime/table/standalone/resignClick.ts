/*
 * Turns two clicks on the resign button into one resign command. The returned handler remembers
 * between clicks how long the confirmation stays open, so it must be created once per table.
 */
import { systemClock } from "@/core/clock";
import { RESIGN_INTENT } from "../../rules/state";
import { sendCommand } from "../commands";
import { showError } from "../feedback";
import type { StandaloneTable } from "../standaloneTable";
import type { Table } from "../table";

const CONFIRM_MS = 2600;

/** The first click asks for confirmation; a second one soon after resigns. */
export function resignClick(table: Table): StandaloneTable["resignClick"] {
  let armedUntil = 0;
  return (target, enabled) => {
    if (!enabled || !table.host || table.host.match.myPlayerId === null) return false;
    const button = target.closest<HTMLElement>('[data-action="resign"]');
    if (!button) return false;
    // A click at 10000 ms opens the window until 12600: a second one at 12599 resigns, one at
    // 12600 asks again.
    if (systemClock.now() < armedUntil) {
      armedUntil = 0;
      sendCommand(table, { type: RESIGN_INTENT });
    } else {
      armedUntil = systemClock.now() + CONFIRM_MS;
      button.dataset.armed = "";
      showError(table, "ui.resignSure");
    }
    return true;
  };
}
