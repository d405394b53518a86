import { latePart } from "@/core/defer/latePart";

/** Loads late, because the first state of a table needs no announcement. */
export const LateAnnouncer = latePart(
  () => import("./Announcer"),
  "Announcer",
  ({ moves }) => moves.length > 0,
  true,
);
