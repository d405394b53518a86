import { closeOverlay, handleDialogKey, showOverlay, showSheet } from "./dialogs";
import { FEEDBACK_STYLES } from "./feedbackStyles";
import { showFeedback } from "./flourish";
import { LAYER_STYLES } from "./layerStyles";

/** Everything that opens over a board which is being played. */
export const tableLayers = {
  styles: FEEDBACK_STYLES + LAYER_STYLES,
  showOverlay,
  closeOverlay,
  showSheet,
  handleDialogKey,
  showFeedback,
};
