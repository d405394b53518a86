import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";

/** Loads after the board. */
export const LateChatDrawerButton = latePart(
  withTexts(() => import("./ChatDrawerButton"), "chat"),
  "ChatDrawerButton",
);
