export default {
  math24Hub: {
    howto: {
      goal: "Make 24 from four numbers, and score more than your rival in five rounds.",
      steps: {
        learn: {
          title: "Join two numbers",
          body: "Tap two cards in order, then a sign. The result replaces both cards, and you go on with it.",
          imageDescription:
            "Four cards: 8, 3, 5 and 4. Line by line they become 24: 8 times 3 is 24, 5 minus 4 is 1, and 24 times 1 is 24.",
        },
        check: {
          title: "Use every card once",
          body: "All four numbers must go in. Stuck? Undo the last step or reset the cards, as often as you like.",
        },
        submit: {
          title: "Lock in your 24",
          body: "When the last card shows exactly 24, submit it. A correct answer earns 2 points, and the first correct one earns 3.",
        },
      },
      details: {
        round: {
          title: "The same puzzle for both",
          body: "In each of the five rounds both of you get the same four numbers from 1 to 9. You may add, subtract, multiply and divide. Fractions and negative numbers are fine along the way, as long as the end is exactly 24.",
        },
        answer: {
          title: "One answer a round",
          body: "You hand in one answer or pass. Nobody sees it until both of you are done; then both answers and one possible solution are shown. Whoever was right first gets 3 points, the other correct answer 2, and a pass gets nothing.",
        },
        end: {
          title: "Time and the result",
          body: "Online, running out of time counts as a pass. Missing several rounds in a row loses the match. After five rounds the higher score wins, and equal scores are a draw.",
        },
      },
    },
  },
};
