import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";

/** The board comes first. */
export const LateChatDrawerButton = latePart(
  withTexts(async () => (await import("./ChatDrawerButton")).ChatDrawerButton, "chat"),
);
