import { latePart } from "@/core/defer/latePart";

/** Nothing needs to be told of a table's first picture before it is there. */
export const LateSpokenNews = latePart(
  async () => (await import("./SpokenNews")).SpokenNews,
  ({ moves }) => moves.length > 0,
  true,
);
