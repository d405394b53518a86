import { arrival } from "@/core/arrival";
import { lateModule } from "@/core/defer/lateModule";

/**
 * Loaded late, so that analytics never delay a screen. The entry is determined before the first
 * event.
 */
export const lateJourney = lateModule(async () => {
  const { journey } = await import("./journey");
  journey.detectEntry(arrival);
  return journey;
});
