import type { PlayTip, TextOptions } from "../contract";
import { RETRY_AFTER_ERRORS } from "./feedback";
import { gameLayerOpen } from "./overlays";
import type { Table } from "./table";
import { spectating } from "./turns";

/** The tip of that id, when one may be shown now. */
export function playTip(table: Table, id: string, options?: TextOptions): PlayTip | null {
  const { host } = table;
  if (!host || table.pending || spectating(table) || host.match.withdrawn) return null;
  if (gameLayerOpen(table)) return null;
  const text = (part: string) => host.t(`ui.guidance.${id}.${part}`, options);
  const retry = table.inputErrors >= RETRY_AFTER_ERRORS;
  return { id, retry, short: text("short"), detail: text("detail") };
}
