import { lateModule } from "@/core/defer/lateModule";

/** Counting steps never delays one. */
export const guestFunnel = lateModule(() => import("./guestFunnel"));

/** To whose account it belongs how they came. */
export const firstTouchReport = lateModule(() => import("./firstTouchReport"));
