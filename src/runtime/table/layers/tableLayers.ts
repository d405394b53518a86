import "./layers.css";
import { closeOverlay, handleDialogKey, showOverlay, showPane, showSheet } from "./dialogs";
import { showFeedback } from "./flourish";
import { missedTurnLine } from "./missedTurns";
import { rulesSheetHtml } from "./rulesSheet";

/** Everything that opens over a board which is being played. */
export const tableLayers = {
  showOverlay,
  closeOverlay,
  showSheet,
  showPane,
  handleDialogKey,
  showFeedback,
  missedTurnLine,
  rulesSheetHtml,
};
