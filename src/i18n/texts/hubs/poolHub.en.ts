export default {
  poolHub: {
    howto: {
      goal: "Pot all seven balls of your group, then the eight in the pocket that you call.",
      steps: {
        learn: {
          title: "Break the rack",
          body: "The white starts behind the line: drag it to where you want it. Drag on the table to aim at the front ball, set the power high and tap “Shoot”.",
          imageDescription:
            "Fifteen balls stand in a triangle with the black eight in its middle. The white lies behind the line, and the cue aims at the front ball.",
        },
        call: {
          title: "Make a group yours",
          body: "Solids are 1 to 7, stripes 9 to 15. If all that drops after the break is of one group, that group is yours. Pot one of yours and you go on.",
        },
        finish: {
          title: "Call a pocket for the eight",
          body: "When your seven balls are gone, tap the pocket that the eight will drop in. There it wins. In another pocket, or together with a foul, it loses.",
        },
      },
      details: {
        aim: {
          title: "Aim, power and spin",
          body: "The ring shows where the white meets the ball, the arrow where that ball goes. “Spin” sets where the tip meets the white: low draws it back, high sends it on. In “Tools” you can set everything exactly, or take a cue that you pull back and let go.",
        },
        foul: {
          title: "Fouls",
          body: "The white has to meet one of your balls first. After that a ball has to drop or reach a cushion. Otherwise, and when the white drops, it is a foul: your opponent puts the white anywhere on the table.",
        },
        break: {
          title: "The break",
          body: "If nothing drops, at least four balls have to reach a cushion. Else the balls are racked again and your opponent breaks. An eight that drops on the break goes back to its spot, and you play on.",
        },
        placement: {
          title: "Turns and racks",
          body: "If you pot none of yours, the turn passes. After twenty visits in a row without a pot the balls are racked again, and the same player breaks. Potting the eight too early loses at once.",
        },
      },
    },
  },
};
