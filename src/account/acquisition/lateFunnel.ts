import { lateModule } from "@/core/lateModule";

/** Counting steps never delays one. */
export const guestFunnel = lateModule(() => import("./guestFunnel"));
