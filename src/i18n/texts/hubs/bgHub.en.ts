export default {
  bgHub: {
    howto: {
      goal: "Bring all 15 of your checkers home and bear them off before your rival does.",
      steps: {
        learn: {
          title: "Each die is a move",
          body: "Roll the dice, tap a checker, then its highlighted destination. Play each die with a different checker, or both with the same one.",
          imageDescription:
            "The dice show 3 and 2. A red checker moves three points ahead, then two more from there.",
        },
        hit: {
          title: "Hit a lone checker",
          body: "A point with two rival checkers is closed. If only one stands there, you can land on it and send it to the bar.",
          imageDescription:
            "Before the move a blue checker stands alone. After it the red checker has taken its place, and the blue one is on the bar.",
        },
        bar: {
          title: "Enter from the bar first",
          body: "A checker that was hit starts again in your rival’s home. None of your others may move until it has entered.",
          imageDescription:
            "A red checker waits on the bar and the dice show 2 and 5. Two blue checkers close the point that the 2 leads to, but the one for the 5 is open.",
        },
        finish: {
          title: "Bear your checkers off",
          body: "Once all 15 checkers have reached your last six points, you can bear them off. Whoever takes the last one off first wins.",
        },
      },
      details: {
        opening: {
          title: "Starting the game",
          body: "Each player rolls one die. The higher one starts and plays the first turn with both of these dice. Equal dice are rolled again.",
        },
        dice: {
          title: "Playing the dice",
          body: "You must play as many dice as possible. If only one of the two can be played, it has to be the higher one when that is possible. A double gives four moves. A move can’t be taken back, and the turn passes by itself when nothing is left to play.",
        },
        entry: {
          title: "Entering from the bar",
          body: "The number on a die says which of your rival’s six home points you enter on. Empty points, your own, and those with a single rival checker are open. If neither die opens a way, your turn passes.",
        },
        off: {
          title: "Bearing off",
          body: "The exact number takes a checker off its point. A larger number takes off only the farthest checker. If you are hit meanwhile, bring that checker home again first.",
        },
        points: {
          title: "Single, gammon, backgammon",
          body: "You win one point if your rival has borne off at least one checker. If they have borne off none, it’s a gammon and counts two. If they also still have a checker on the bar or in your home, it’s a backgammon and counts three.",
        },
        cube: {
          title: "Doubling",
          body: "At tables with the doubling cube you can double the stakes before you roll. Your rival either takes, and is the next who may double, or loses this game at its old value. The highest value is 64.",
        },
      },
    },
  },
};
