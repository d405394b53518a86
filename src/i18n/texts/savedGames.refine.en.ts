/**
 * Names the ways to order pinned games and explains what happens without online history.
 * recentEmpty means that there is no history yet, while recentFailed means that it could not be
 * reached.
 */
export default {
  savedGames: {
    order: {
      label: "Order",
      recommended: "Recommended",
      recent: "Recently played",
      name: "Name",
    },
    collection: "Pinned games",
    recentEmpty: "No history yet. Recommended games follow your pins.",
    recentFailed: "Online history is unavailable; ordering uses any activity saved on this device.",
  },
};
