import { latePart } from "@/core/defer/latePart";

/** Loads late, because the first state of a table needs no announcement. */
export const LateSpokenNews = latePart(
  async () => (await import("./SpokenNews")).SpokenNews,
  ({ moves }) => moves.length > 0,
  true,
);
