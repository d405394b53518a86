export default {
  chaharBargHub: {
    howto: {
      goal: "Score with the cards you capture, and reach 62 before the other side.",
      steps: {
        learn: {
          title: "Make eleven with your card",
          body: "Tap a card in your hand, then the table cards that add up to 11 with it, and confirm. An ace counts 1. A card that takes nothing stays on the table.",
          imageDescription:
            "The four of clubs from the hand takes the five of hearts and the two of spades from the table: together they make eleven.",
        },
        faces: {
          title: "Jacks, queens and kings",
          body: "A jack takes all number cards, aces and jacks at once. A queen takes one queen and a king one king; the suit does not matter.",
        },
        sur: {
          title: "Clear the table: a sur!",
          body: "Taking every card on the table with one play is a sur, worth 5 points. If the other side holds a sur, one of theirs is canceled instead.",
        },
        score: {
          title: "Collect clubs",
          body: "A side with seven or more clubs scores 7. The ten of diamonds scores 3, the two of clubs 2, and each ace and jack 1. The target is 62.",
        },
      },
      details: {
        deal: {
          title: "Seats and dealing",
          body: "Play one against one, or four in two teams with partners opposite each other. Each deal gives everybody four cards; when the hands are empty, the next deal follows. Four cards are laid on the table only at the start of a round, and never a jack.",
        },
        capture: {
          title: "Forced captures and the last one",
          body: "A card that can capture must capture, but which card you play and which set it takes is up to you. At the end of a round the cards left on the table go to the side that captured last.",
        },
        points: {
          title: "What each card scores",
          body: "Seven or more clubs: 7. Ten of diamonds: 3. Two of clubs: 2. Each ace and each jack: 1. Each sur: 5. Tap a side's score to see the points of this round and the last one in detail.",
        },
        surLimit: {
          title: "When clearing the table does not count",
          body: "Clearing it with a jack is no sur. There are none in the final deal of a round, and a side with 50 or more recorded points earns no more of them.",
        },
        finish: {
          title: "Claiming and the end",
          body: "When your points of this round take you to 62, you may claim on your turn. Both sides are scored at once and the higher one wins, even if that is the other side. After a tie at 62 or more, one more round is played to the end. If a player resigns, the team loses.",
        },
      },
    },
  },
};
