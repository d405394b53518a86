import { arrival } from "@/core/arrival";
import { lateModule } from "@/core/defer/lateModule";

/** Counting steps never delays one. Whoever counts the first, where the tab came in is known before. */
export const lateJourney = lateModule(async () => {
  const { journey } = await import("./journey");
  journey.detectEntry(arrival);
  return journey;
});
