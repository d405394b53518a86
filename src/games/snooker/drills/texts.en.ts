import practice from "../../cue/drillTexts.en";

/** Texts that only the drills need. */
export default {
  ui: {
    guidance: {
      red: {
        short: "First pot the red.",
        detail: "Aim at the red and send it into the left middle pocket. Soft is enough.",
      },
      chooseBlue: {
        short: "Now aim at the blue.",
        detail:
          "After a red comes a colour. Turn the aim to the blue or tap it, so that it is ringed.",
      },
      potBlue: {
        short: "Pot the blue.",
        detail: "The blue is ringed. Turn the aim until the arrow points into a pocket.",
      },
      position: {
        short: "Pot softly, and stay near the blue.",
        detail:
          "What counts is where the white stops. Use just enough power to pot the red, and strike the white low to hold it back.",
      },
      escape: {
        short: "Go by way of a cushion.",
        detail:
          "The pink hides the red. Aim at a side cushion so that the dashed line comes back towards the red.",
      },
    },
  },
  practice: {
    ...practice,
    mastered: "Completed {{n}} of 3 drills",
    nextBlue: "Now aim at the blue and pot it.",
    playBlue: "Blue selected. Pot it to finish the drill.",
    rules: {
      title: "Practice table",
      body: "Drag on the table to turn the aim: the ring shows where the white meets the ball, and the magnifier helps with thin cuts. Set the power beside the table and tap Shoot.\n\nTap Spin to choose where the tip meets the white. In Tools you set everything in numbers, or change to a cue that you pull back.\n\nThree drills teach a red and its colour, position, and the way out of a snooker. What you have completed stays completed.",
      gotIt: "Back to the table",
    },
    red_colour: {
      name: "Red and colour",
      goal: "Pot the red, then aim at the blue and pot it.",
    },
    position: {
      name: "Position play",
      goal: "Pot the red and leave the white near the blue, within about one sixth of the table width.",
    },
    escape: {
      name: "Escape a snooker",
      goal: "From behind the pink, find a cushion route to strike the red first.",
    },
  },
};
