export default {
  loading: {
    tips: {
      guide: {
        title: "Your first move",
        body: "Not sure where to start? Open “How to play” on the game’s page.",
      },
      practice: {
        title: "Practise first",
        body: "Choose “With a bot” to practise. Results in this mode don’t change your rank.",
      },
      friends: {
        title: "Bring your friends",
        body: "Open a room and send its code; your friends can sit right down.",
      },
      turnTimer: {
        title: "Mind the clock",
        body: "In online play, watch the timer beside your name and move before it runs out.",
      },
      settings: {
        title: "Play quietly",
        body: "Turn the game sounds off in settings whenever you like.",
      },
    },
  },
};
