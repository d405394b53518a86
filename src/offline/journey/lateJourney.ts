import { lateModule } from "@/core/lateModule";

/** Counting steps never delays one. */
export const lateJourney = lateModule(async () => (await import("./journey")).journey);
