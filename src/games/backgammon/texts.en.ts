/**
 * Holds the English wording of backgammon as nested keys, which the table looks up by path, such
 * as `ui.point`. Names in double braces are filled from the values the caller passes, so they must
 * match it: `ui.openingYou` needs `mine` and `theirs`. Some paths are built from state values, so
 * the keys under `winType` and `reason` must equal those values exactly. The `_one` and `_other`
 * endings are the singular and plural of a counted text. Spaces count in `diceJoin`, which is put
 * between two dice as it stands.
 */
export default {
  name: "Backgammon",
  ui: {
    guidance: {
      roll: {
        short: "Tap the dice to roll.",
        detail:
          "Your legal moves light up after the roll. Each die is a separate move, and a double gives you four.",
      },
      from: {
        short: "Tap a highlighted checker.",
        detail: "Points held by two or more rival checkers are closed: you can’t land there.",
      },
      to: {
        short: "Tap a marked destination.",
        detail:
          "Each destination uses one of the remaining dice. Changed your mind? Tap another checker.",
      },
      bar: {
        short: "Enter from the bar first.",
        detail:
          "The dice decide the entry points. Nothing else moves until your side of the bar is empty.",
      },
      double: {
        short: "Take it or drop it?",
        detail: "Take plays on for twice the points. Drop loses this game at its current value.",
      },
    },
    yourTurn: "Your turn—the board is yours",
    roll: "Roll the dice",
    rollHint: "Tap the dice to roll",
    chooseChecker: "Choose a checker",
    chooseDestination: "Choose a destination",
    changeChecker: "Change checker",
    selectPoint: "Select {{point}}",
    playMove: "Move from {{from}} to {{to}} using {{die}}",
    point: "Point {{n}}",
    bar: "Bar",
    off: "Bear off",
    movesLeft: "Moves left: {{n}}",
    waiting: "Opponent's turn",
    roundFinished: "Round finished",
    moveHint: "Pick a checker",
    targetHint: "Tap a highlighted destination",
    invalidOrigin: "Choose one of the highlighted checkers",
    invalidTarget: "That point is unavailable—choose a highlighted destination",
    barFirst: "Bring your checker in from the bar first",
    noMove: "No way through—your rival's up",
    noMoveRival: "Your rival can't move — your turn",
    noMoveWatch: "No way through—the turn passes",
    opening: "Opening roll: {{name}} starts, {{high}} beats {{low}}",
    openingYou: "Opening roll: you {{mine}}, rival {{theirs}} — play these two dice",
    openingRival: "Opening roll: rival {{theirs}}, you {{mine}} — they start",
    hit: "Hit! A lone checker goes to the bar 💥",
    hitByYou: "Hit! Their checker is on the bar 💥",
    hitYou: "You were hit — bring that checker in from the bar first",
    hitWatch: "Boom—a checker's off to the bar! 💥",
    doubleOffered: "{{name}} offered a double—take or drop?",
    double: "Double it",
    take: "Take",
    drop: "Drop",
    winType: {
      normal: "Single game 👏",
      gammon: "Gammon! Double points ×2",
      backgammon: "Backgammon! Triple points ×3",
    },
    reason: {
      drop: "on a declined double",
    },
    endLine: "{{label}} · {{points}}",
    points_one: "{{n}} point",
    points_other: "{{n}} points",
    pips: "Pip count: {{n}}",
    /** The same on a seat, which is narrow. */
    pipsLeft: "{{n}} pips",
    unit: {
      borneOff: "borne off",
    },
    diceRolled: "Dice: {{dice}}",
    diceJoin: " and ",
    a11y: {
      board: "Backgammon board, 24 points",
      stack: "{{place}}, {{n}}",
      lastMove: "{{name}} from {{from}} to {{to}}",
    },
    rules: {
      title: "Backgammon guide",
      body: "Each player has 15 checkers and brings them home in one direction. Each die is a separate move: use both when you can, and the higher one when only one can be played. A double gives four moves. Moves are final, with no confirm and no undo, and your turn ends by itself when no die can be played. Land on a lone rival checker and it goes to the bar; it must enter again before anything else moves. Points held by two rival checkers are blocked. Once all 15 are home, bear them off with the exact number; a larger number takes off only the farthest checker. It’s a gammon when the loser has borne off nothing, and a backgammon when the loser also still has a checker on the bar or in the winner’s home board.",
    },
  },
  errors: {
    already_rolled: "The dice are down—now move a checker",
    must_roll_first: "Roll the dice first. 🎲",
    invalid_move: "That move doesn't quite work",
    illegal_move: "That path is blocked—try another landing spot",
    cube_disabled: "Doubling is off for this round",
    double_only_before_roll: "Call the double before you roll",
    cube_not_yours: "Your rival controls the doubling cube for now",
    cube_maxed: "The cube can't go any higher!",
    no_double_pending: "There's no double on the table right now",
  },
  events: {
    backgammon: {
      cube_offered: "a player offered the doubling cube",
      cube_taken: "the double was taken",
      cube_dropped: "the double was dropped",
    },
  },
};
