export default {
  dicescoreHub: {
    howto: {
      goal: "Fill all 13 boxes of your card and finish with the higher total.",
      steps: {
        learn: {
          title: "Hold the good dice",
          body: "Roll all five dice, then tap those you want to keep. You can roll the others up to twice more.",
          imageDescription:
            "Five dice have been rolled. Three fives are held, and the other two dice are thrown again.",
        },
        choose: {
          title: "Choose a box",
          body: "Each box shows what these dice are worth there. Choose one and record it; that box never changes again.",
        },
        bonus: {
          title: "Reach the number bonus",
          body: "If your six number boxes add up to 63, you get 35 points more. Three dice of every number are enough.",
        },
      },
      details: {
        turn: {
          title: "Turns and cards",
          body: "Two players play, and chance decides who begins. Everyone has a card of their own. Each turn you roll one to three times and fill exactly one box, even if it scores zero.",
        },
        upper: {
          title: "Number boxes",
          body: "From ones to sixes: only dice that show that number are added up. Three fours score 12 in the fours box.",
        },
        lower: {
          title: "Combinations",
          body: "Three of a kind, four of a kind and chance score the sum of all dice. A full house scores 25, a small straight 30, a large straight 40, and five of a kind 50.",
        },
        extraFive: {
          title: "Five of a kind again",
          body: "Once you have recorded five of a kind for 50, each further one earns a bonus of 100 and must be recorded at once. Its own number comes first; if that is filled, any combination for its full score; if those are filled too, another number for zero.",
        },
        finish: {
          title: "Ending the game",
          body: "When both cards are full the higher total wins, and equal totals are a draw. If somebody resigns, their opponent wins.",
        },
      },
    },
  },
};
