export default {
  buttonfootballHub: {
    howto: {
      goal: "Flick your discs at the ball, and score two goals before your rival does.",
      steps: {
        learn: {
          title: "Pull back and let go",
          body: "Touch one of your discs, pull away from where it should go, and let go. The further you pull, the harder it flies.",
          imageDescription:
            "A red disc is pulled back. A dotted line runs from it to the ball, and from the ball on into the goal.",
        },
        read: {
          title: "Read the line",
          body: "White dots show the way of your disc, and a ring where it stops or touches something. Golden dots show where the ball or disc that it hits will go.",
        },
        score: {
          title: "A goal, and a new kick-off",
          body: "The whole ball must cross the line. Then all discs line up again, and whoever conceded kicks off. After an own goal that is the player who scored it.",
        },
      },
      details: {
        turns: {
          title: "Taking turns",
          body: "Each of you has five discs and plays one flick a turn. Your rival is next once everything has stopped.",
        },
        edges: {
          title: "Boards and placed shots",
          body: "Discs and ball bounce off the boards, but no disc ever enters a goal. For a placed shot, tap your disc and then a target, set the power and press “Shoot”. “Fine aim” turns the angle in very small steps.",
        },
        end: {
          title: "Final whistle",
          body: "After 50 flicks the side ahead wins. If the score is level, the next goal is golden and decides. Without one by flick 70 the match is drawn.",
        },
        fair: {
          title: "The same flick for both",
          body: "A flick depends only on disc, direction and power, so it always ends the same way. Online the server plays it too, and its result counts.",
        },
        practice: {
          title: "Three drills",
          body: "Alone you can practise a straight shot, a shot off the side board and a clearance, as often as you like.",
        },
      },
    },
  },
};
