/**
 * Provides the English words for buttons and short states that screens share, so that a screen's
 * own download needn't repeat them. `copy` covers the whole course of copying: its label names the
 * code, so `{{code}}` filled with "AB12" gives "Copy AB12", and its failure text tells players to
 * type the code themselves. `retryLater` is for a retry that has to wait, unlike `retry`, which
 * labels the action.
 */
export default {
  common: {
    clearSearch: "Clear search",
    pressAgainToExit: "Press Back again to exit",
    back: "Back",
    cancel: "Cancel",
    close: "Close",
    confirm: "Confirm",
    dismiss: "Dismiss",
    loading: "Loading…",
    retry: "Try again",
    save: "Save",
    unknownPlayer: "Unknown player",
    refreshing: "Refreshing…",
    retryLater: "Please wait before retrying",
    copy: {
      label: "Copy {{code}}",
      done: "Copied",
      failed: "Couldn’t copy. Type the code by hand.",
    },
  },
};
