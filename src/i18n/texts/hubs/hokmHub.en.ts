export default {
  hokmHub: {
    howto: {
      goal: "With the partner who sits opposite you, reach the table's target before the rivals do.",
      steps: {
        trump: {
          title: "The hakem names trump",
          body: "There are four suits: spades, hearts, diamonds and clubs. From the first five cards the hakem names one of them as trump, which beats every other suit. If you are the hakem, tap the suit you hold most and strongest.",
          imageDescription:
            "The hakem's first five cards: three spades, a heart and a club. The hakem names spades as trump.",
        },
        follow: {
          title: "Follow the led suit",
          body: "The first card of a trick sets the led suit. While you hold that suit you must play it; otherwise any card will do. Tap your card, then “Confirm play”.",
          imageDescription:
            "The eight of hearts leads. The two hearts in the hand can be played; the club and the diamond cannot.",
        },
        trick: {
          title: "Who takes the trick?",
          body: "The highest trump takes it. If nobody has played a trump, the highest card of the led suit does. Whoever takes a trick leads the next one.",
          imageDescription:
            "Three hearts lie on the table: seven, nine and ten. The two of spades, a trump, takes them all.",
        },
        score: {
          title: "Seven tricks win a hand",
          body: "The first team with seven tricks wins the hand and scores a point. Then the cards are dealt again.",
        },
      },
      details: {
        deal: {
          title: "Teams and dealing",
          body: "Four play in two teams of two, with partners opposite each other, and 52 cards. Everybody gets five cards first, and twice four more once trump is named: 13 each. The first hakem is drawn by lot.",
        },
        ranks: {
          title: "Strength and trumping",
          body: "The ace is the highest card of each suit, then king, queen, jack, and ten down to two. When you cannot follow, you may trump; of several trumps the highest wins. A card of another suit that is no trump never takes a trick.",
        },
        kot: {
          title: "Points and kot",
          body: "A hand scores 1 point. If the losers took no trick it is a kot, worth 2. If the swept team was the hakem's own, the winners score 3.",
        },
        next: {
          title: "The next hand and its hakem",
          body: "The hakem stays while the hakem's team wins. After a lost hand the next player, who is of the winning team, becomes hakem. The hakem always leads the first trick.",
        },
        end: {
          title: "The end",
          body: "The target is 7 points, or 3 in a short game. The first team to reach it wins. If one player resigns, the whole team loses.",
        },
      },
    },
  },
};
