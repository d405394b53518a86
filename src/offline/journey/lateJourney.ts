import { lateModule } from "@/core/late/lateModule";

/** Counting steps never delays one. */
export const lateJourney = lateModule(async () => (await import("./journey")).journey);
