import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";

export const LateSeatedSheets = latePart(
  withTexts(async () => (await import("./SeatedSheets")).SeatedSheets, "sheets", "play", "solo"),
  ({ menu, settingsOpen, table, levels }) =>
    menu.open || settingsOpen || table.steps.question !== null || levels?.isOpen === true,
  // They have the game's files kept as soon as its table stands.
  true,
);
