import "./layers.css";
import { closeOverlay, focusDialog, handleKey, showOverlay, showPane, showSheet } from "./dialogs";
import { errorLine } from "./errorLine";
import { placeNotices, showFeedback } from "./flourish";
import { missedTurnLine } from "./missedTurns";
import { rulesSheetHtml, showRules } from "./rulesSheet";
import { noteLayerChange } from "./secondTap";
import { hitsNewButton, noteRedraw } from "./seenButtons";
import { endOutdatedLine, endsDoubleTap, notePress, showDelay } from "./taps";

/** Dialogs, notices, and the handling of taps that come too early. */
export const tableLayers = {
  showOverlay,
  closeOverlay,
  showSheet,
  showPane,
  focusDialog,
  handleKey,
  showFeedback,
  placeNotices,
  missedTurnLine,
  errorLine,
  rulesSheetHtml,
  showRules,
  noteLayerChange,
  notePress,
  noteRedraw,
  endOutdatedLine,
  endsDoubleTap,
  hitsNewButton,
  showDelay,
};
