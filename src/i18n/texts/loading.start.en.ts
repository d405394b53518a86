export default {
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
};
