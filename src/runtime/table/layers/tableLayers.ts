import "./layers.css";
import { closeOverlay, handleDialogKey, showOverlay, showSheet } from "./dialogs";
import { showFeedback } from "./flourish";

/** Everything that opens over a board which is being played. */
export const tableLayers = {
  showOverlay,
  closeOverlay,
  showSheet,
  handleDialogKey,
  showFeedback,
};
