import { lateModule } from "@/core/defer/lateModule";

/** Loaded on demand, so that statistics never delay a screen. */
export const guestFunnel = lateModule(() => import("./guestFunnel"));

export const firstTouchReport = lateModule(() => import("./firstTouchReport"));
