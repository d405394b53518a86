import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";

export const LateSeatedSheets = latePart(
  withTexts(() => import("./SeatedSheets"), "sheets", "play", "solo"),
  "SeatedSheets",
  ({ menu, settingsOpen, table, levels }) =>
    menu.open || settingsOpen || table.steps.question !== null || levels?.isOpen === true,
  // Mounted before any sheet opens, because it also caches the game's files for offline use.
  true,
);
