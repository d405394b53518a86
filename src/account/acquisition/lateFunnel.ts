import { lateModule } from "@/core/late/lateModule";

/** Counting steps never delays one. */
export const guestFunnel = lateModule(() => import("./guestFunnel"));
