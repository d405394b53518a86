import { arrival } from "@/core/arrival";
import { captureFirstTouch, readFirstTouch } from "./firstTouch";
import { recordInstallKind, reportPendingInstall } from "./installKind";

let noted = false;

/** Notes, once a page, how it was opened: first of all, for what is counted later says so too. */
export function noteArrival(): void {
  if (noted) return;
  noted = true;
  // Whether the player had been here before is known only until this visit is noted as well.
  recordInstallKind(readFirstTouch()?.at);
  captureFirstTouch(arrival);
}

/** Tells of the installation whose first start this is. */
export async function reportInstall(
  record: Parameters<typeof reportPendingInstall>[0],
): Promise<void> {
  noteArrival();
  await reportPendingInstall(record);
}
