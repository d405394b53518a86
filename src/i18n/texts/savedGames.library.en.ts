/**
 * Labels pinning and unpinning games, with their empty, offline and error states. saved is the
 * button text for a game that is already pinned, so it reads "Unpin game" and is not a status.
 * memoryOnly reports a successful save to the account that this device cannot keep after closing.
 */
export default {
  savedGames: {
    save: "Pin game",
    saved: "Unpin game",
    saveNamed: "Pin {{game}}",
    removeNamed: "Unpin {{game}}",
    empty: "No pinned games yet",
    emptyHint: "Pin any game to keep it at the top of your list.",
    offlineEmpty: "None of your pinned games are ready offline",
    offline: "Showing your last synced pins. Connect to change them.",
    memoryOnly: "Saved to your account. This device cannot keep the list after you close the app.",
    errors: {
      read: "Could not load pinned games. Try again.",
      write: "Could not save. Tap again to retry.",
      forbidden: "You cannot access this collection.",
      invalid: "The game or save request is invalid.",
    },
  },
};
