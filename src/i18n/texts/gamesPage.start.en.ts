export default {
  gamesPage: {
    loadFailed: "Couldn't load the game collection.",
    recovering: "The game collection hasn't loaded yet. We'll keep trying automatically.",
    emptyCatalog: "No games are available in this collection yet.",
    unavailable: "Unavailable",
    withTeams: "{{players}} · teams",
    offlineNotice: "Cannot reach Tarnivo. Games prepared on this device are available.",
    offlineEmpty: "No games are ready on this device yet",
    offlineEmptyHint: "Go online once and your games get ready on their own.",
    categories: {
      board: "Board games",
      cards: "Cards",
      dice: "Dice games",
      puzzle: "Puzzle",
      arcade: "Arcade",
      sports: "Sports",
    },
    waiting_one: "{{n}} player waiting",
    waiting_other: "{{n}} players waiting",
    waitingShort: "{{n}} waiting",
  },
};
