/**
 * Words the season history, including its loading, offline and unfinished states. period states
 * Tehran time as fixed text, so {{start}} and {{end}} must already be in that time zone.
 * loadFailed is for the results themselves, and moreFailed for fetching older seasons after them.
 */
export default {
  seasons: {
    loadFailed: "Couldn’t load season results. Try again.",
    moreFailed: "Couldn’t load older seasons. Try again.",
    more: "Older seasons",
    offline: "Connect to load season history. Any results shown are from your last visit.",
    offlineCurrent: "Connect to see the current season standings.",
    waitForFinal: "Come back when the season results are ready.",
    settling: "Results for {{season}} are being finalized. Your current season is separate.",
    period: "{{start}} – {{end}} · Tehran time",
    unavailableGame: "Unavailable game",
    gameLadder: "View game ladder",
    forbidden: "Season history is not available to this account.",
    state: {
      settling: "Finalizing results",
      settled: "Final results",
    },
  },
};
