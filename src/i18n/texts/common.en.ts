/**
 * Gathers the English texts that many parts of the app may need: buttons, loading, errors, lost
 * connections, maintenance and headings of messages. The groups `app`, `common`, `crash`,
 * `appUpdate` and `acquisition` have the same keys and wording as the English `start` files, so a
 * change of wording belongs in both places. Under `crash`, the `chunk` texts suggest a reload
 * because a new version may be out; the plain ones offer another try. `maintenance` expects a time
 * that is ready to show: "14:30" gives "Back around 14:30". In `feedback`, tones without a meaning
 * of their own use the app's name as heading.
 */
export default {
  app: {
    name: "Tarnivo",
    tagline: "Persian games, real people",
  },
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
  loading: {
    game: "Preparing the board…",
    screen: "Opening the screen…",
    launch: "Setting up the tables…",
    ready: "All set!",
    progressLabel: "Getting ready",
    update: {
      status: "Installing the new version…",
      title: "A fresh version is here",
      note: "It only takes a moment, and nothing gets lost.",
    },
    takingLonger: "This is taking a little longer than usual. Still on it.",
  },
  orientation: {
    title: "Turn your phone upright",
    description: "Tarnivo runs in portrait mode. Rotate your device to continue.",
  },
  offline: {
    title: "Cannot reach Tarnivo",
    subtitle: "Cannot connect to Tarnivo. Check your connection and try again.",
    retry: "Try again",
    checking: "Checking the connection…",
  },
  crash: {
    title: "Something went wrong",
    body: "This screen failed to load. Try again, or head back home.",
    home: "Back home",
    reload: "Reload",
    chunkTitle: "This screen didn't finish loading",
    chunkBody:
      "The connection may have dropped, or a new version is out. Reload the app to carry on.",
  },
  notFound: {
    title: "Page not found",
    body: "The address may be wrong, or the page has moved.",
    home: "Go home",
    browse: "Browse games",
  },
  errors: {
    not_found: "That is no longer available.",
    schema_stale: "The service is temporarily unavailable. Try again later.",
  },
  demo: {
    error: "Could not reach the server",
  },
  maintenance: {
    title: "Down for maintenance",
    backAt: "Back around {{time}}",
    startsAt: "From {{time}}",
    scheduled: "Tarnivo will soon be unavailable for maintenance.",
    draining: "Matches in progress continue; no new game can start right now.",
    read_only:
      "You can browse the app for now, but playing and making changes are temporarily unavailable.",
    closed: "Tarnivo is temporarily unavailable for maintenance.",
  },
  feedback: {
    primary: "Tarnivo",
    reward: "Good news",
    success: "All done",
    danger: "Didn’t go through",
    info: "News",
    special: "Tarnivo",
    neutral: "Tarnivo",
  },
  appUpdate: {
    errors: {
      required: "Update Tarnivo to play online.",
    },
  },
  acquisition: {
    errors: {
      forbidden: "This information does not belong to your account.",
    },
  },
};
