import practice from "../../cue/drillTexts.en";

/** Texts that only the drills need. */
export default {
  ui: {
    guidance: {
      break: {
        short: "Break the rack.",
        detail:
          "Set the power high and aim at the front ball: something has to drop, or four balls have to reach a cushion.",
      },
      straight: {
        short: "Through the ball, into the pocket.",
        detail:
          "White, ball and pocket lie in one line. Turn the aim until the arrow points into the pocket. Soft is enough.",
      },
      cut: {
        short: "Hit the side of the ball, not its middle.",
        detail:
          "The white meets the ball on the side away from the pocket. Move the ring until the arrow points into the pocket.",
      },
      bank: {
        short: "Hit the 3 into a cushion.",
        detail:
          "The white has to meet the 3 first. Then the 3 itself has to touch a cushion; it needn’t drop.",
      },
      spin: {
        short: "Strike the white low.",
        detail:
          "Open Spin and drag the dot down. Backspin brings the white back after it has met the ball. It needs some power.",
      },
    },
  },
  practice: {
    ...practice,
    mastered: "Completed {{n}} of 5 drills",
    rules: {
      title: "Practice table",
      body: "Drag on the table to turn the aim: the ring shows where the white meets the ball. Set the power beside the table and tap Shoot.\n\nTap Spin to choose where the tip meets the white. In Tools you set everything in numbers, or change to a cue that you pull back.\n\nEach of the five drills is one shot. Try it as often as you like; what you have completed stays completed.",
      gotIt: "Back to the table",
    },
    break: {
      name: "Break",
      goal: "Pocket an object ball or send four object balls to the cushions.",
    },
    straight: { name: "Straight pot", goal: "Sink the 1 in the left middle pocket." },
    cut: { name: "Cut shot", goal: "Cut the 2 into the left middle pocket." },
    bank: { name: "Cushion rebound", goal: "Hit the 3 first and send it into a cushion." },
    spin: {
      name: "Draw shot",
      goal: "Tap Spin and touch low on the ball. Hit the 1 and draw the white back.",
    },
  },
};
