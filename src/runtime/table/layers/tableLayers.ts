import "./layers.css";
import {
  closeOverlay,
  focusDialog,
  handleDialogKey,
  showOverlay,
  showPane,
  showSheet,
} from "./dialogs";
import { placeNotices, showFeedback } from "./flourish";
import { missedTurnLine } from "./missedTurns";
import { rulesSheetHtml } from "./rulesSheet";

/** Everything that opens over a board which is being played. */
export const tableLayers = {
  showOverlay,
  closeOverlay,
  showSheet,
  showPane,
  focusDialog,
  handleDialogKey,
  showFeedback,
  placeNotices,
  missedTurnLine,
  rulesSheetHtml,
};
