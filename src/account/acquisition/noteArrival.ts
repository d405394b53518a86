import { arrival } from "@/core/arrival";
import { captureFirstTouch, readFirstTouch } from "./firstTouch";
import { recordInstallKind, reportPendingInstall } from "./installKind";

let noted = false;

/**
 * Stores how the page was opened, once per page. Must run before other events are counted, because
 * they include it.
 */
export function noteArrival(): void {
  if (noted) return;
  noted = true;
  // Must run before this visit is stored, because it checks for earlier ones.
  recordInstallKind(readFirstTouch()?.at);
  captureFirstTouch(arrival);
}

/** Reports an installation that was detected at this start. */
export async function reportInstall(
  record: Parameters<typeof reportPendingInstall>[0],
): Promise<void> {
  noteArrival();
  await reportPendingInstall(record);
}
