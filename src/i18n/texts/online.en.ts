export default {
  online: {
    connecting: "Getting you connected…",
    ready: "You’re ready. Start searching for opponents!",
    findMatch: "Find opponents",
    searching: "Finding opponents…",
    resumeEnded: "That game has already finished. Start a new one when you are ready.",
  },
};
