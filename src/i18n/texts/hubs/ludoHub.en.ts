export default {
  ludoHub: {
    howto: {
      goal: "Bring all four of your pawns home before anyone else.",
      steps: {
        enter: {
          title: "Enter with a six",
          body: "Tap the die. Only a six brings a pawn out of the yard; it lands on the start square of your colour.",
          imageDescription:
            "The die shows six. One of the four red pawns leaves its yard for the red start square.",
        },
        move: {
          title: "Move on and hit",
          body: "Tap a pawn with a ring; it moves exactly the number rolled. Land right on a rival’s pawn and it goes back to its yard.",
          imageDescription:
            "The die shows three. The red pawn moves three squares and lands on a blue one, which goes back to its yard.",
        },
        finish: {
          title: "Get home exactly",
          body: "Each pawn goes once around the board and then up the lane of its colour. You need an exact roll to reach the last square.",
          imageDescription:
            "The die shows three. The red pawn moves three squares up the red lane, to the one with a star beside the middle of the board.",
        },
      },
      details: {
        start: {
          title: "Starting the game",
          body: "Two to four people play, and chance decides who begins. Everybody has four pawns in the yard, and each of them needs a six to enter.",
        },
        blocked: {
          title: "Where you can’t land",
          body: "Two of your own pawns can’t share a square. You may pass any pawn. If a roll leaves you no move, the turn passes to the next player.",
        },
        extra: {
          title: "Rolling again",
          body: "Every move made with a six earns another roll. Several sixes in a row carry no penalty, but a six that you can’t play ends your turn.",
        },
        safe: {
          title: "Safe squares",
          body: "A pawn on the start square of its own colour can’t be hit. Nobody reaches your pawns in your coloured lane either.",
        },
        end: {
          title: "Ending the game",
          body: "When one player’s fourth pawn is home, the game ends for everybody. The others are placed by how far their pawns have come.",
        },
      },
    },
  },
};
