export default {
  railkeeperHub: {
    howto: {
      goal: "Get every train to the station with its symbol, without a crash.",
      steps: {
        learn: {
          title: "Turn the switch",
          body: "Trains run by themselves. Tap the round button at a junction, and its arrow turns to the other track.",
          imageDescription:
            "A train with a sun comes from the left to a junction. The lit track leads up to the station with the same sun; below is a station with a diamond.",
        },
        lock: {
          title: "Before the gold line",
          body: "Once a train has crossed the gold line, its route is settled. The switch is free again when the train has passed.",
        },
        safe: {
          title: "Keep them apart",
          body: "A crash, a wrong station or a dead end stops everything. Give trains room where two tracks meet.",
        },
        stars: {
          title: "Golden badges",
          body: "Three badges lie on the rails of each level. With two you get two stars, with all of them three.",
        },
      },
      details: {
        controls: {
          title: "At your own pace",
          body: "Look at the map for as long as you like, then start the trains. With a keyboard, Tab goes from switch to switch and Enter turns it.",
        },
        traffic: {
          title: "Departures",
          body: "The next train of each depot stands at its door, and the ring around it fills up until it leaves. If the track is taken, it waits.",
        },
        records: {
          title: "24 levels",
          body: "Each level that you finish opens the next. Only your best result counts.",
        },
        saved: {
          title: "Trying again",
          body: "A failed run costs nothing, and a paused one goes on where it was. Once you sign in, stars follow your account.",
        },
      },
    },
  },
};
