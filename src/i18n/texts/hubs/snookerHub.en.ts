export default {
  snookerHub: {
    howto: {
      goal: "Score more than your opponent: pot a red, then a colour, then a red again.",
      steps: {
        learn: {
          title: "Begin in the D",
          body: "Drag the white to a good spot in the half circle. Drag on the table to aim, set the power, and tap “Shoot”. The white has to meet a red first.",
          imageDescription:
            "Six reds stand in a triangle, the six colours lie on their spots, and the white waits in the half circle.",
        },
        call: {
          title: "After a red, a colour",
          body: "A red is worth 1 point and stays down. Then aim at any colour or tap it, and pot it for 2 to 7 points. It comes back to its spot, and you play at a red again. What you score in one visit is your break.",
        },
        finish: {
          title: "Clear the colours",
          body: "When the last red has gone, the colours follow from yellow to black, and now stay down. Whoever has more points after the black wins the frame.",
        },
      },
      details: {
        aim: {
          title: "Aim, power and spin",
          body: "The ring shows where the white meets the ball, the arrow where that ball goes; the magnifier shows thin cuts. “Spin” sets where the tip meets the white: low draws it back, high sends it on. In “Tools” you can set everything exactly.",
        },
        foul: {
          title: "Fouls and the free ball",
          body: "Hitting or potting a wrong ball, or potting the white, gives your opponent 4 to 7 points. They choose who plays on. If every ball on is partly hidden from them, they get a free ball: any other ball counts as the ball on.",
        },
        miss: {
          title: "Misses",
          body: "If you miss a ball on that you could have hit, your opponent may put all balls back and let you try again. After three such misses in a row at a ball in full view you lose the frame.",
        },
        tie: {
          title: "Level frames",
          body: "With equal points the black goes back to its spot. Chance has decided who chooses the first player. The next pot or foul ends the frame. After 18 shots in a row without a pot the balls are set up anew.",
        },
      },
    },
  },
};
