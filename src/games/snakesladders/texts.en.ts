/**
 * Holds the English texts, which the code looks up by dotted keys such as `ui.lastRoll`. Words in
 * double braces are filled in with the caller's values, so a name like `roll` or `from` must stay
 * the same here and in the call. `climbed`, `slid`, `overshoot` and `extraTurn` each need a
 * partner ending in `By`, because the table builds that key by adding the suffix for a rival's
 * move. Several texts also state rules, such as the exact roll to 100 and the extra roll after a
 * six, and have to change together with them.
 */
export default {
  name: "Snakes & Ladders",
  ui: {
    guidance: {
      roll: {
        short: "Tap the die to move.",
        detail:
          "Your pawn moves by itself. At a ladder’s foot it climbs; on a snake’s head it slides down.",
      },
      finish: {
        short: "Roll {{n}} to finish.",
        detail: "Only the exact roll reaches square 100. If you roll more, your pawn stays.",
      },
    },
    yourTurn: "Your turn — roll the die",
    rollHint: "Tap the die to move your pawn",
    roll: "Roll the die",
    rolling: "Rolling the die…",
    rollingBy: "{{name}} is rolling the die…",
    rollResult: "Rolled {{roll}}",
    rollResultSelf: "You rolled {{roll}}",
    rollResultBy: "{{name}} rolled {{roll}}",
    dieWaiting: "The die is waiting for the turn",
    lastRoll: "The last roll was {{roll}}",
    square: "Square {{square}}",
    start: "START",
    waitingAtStart: "Waiting at start",
    climbed: "Ladder! You climbed from {{from}} to {{to}}",
    climbedBy: "Ladder! {{name}} climbed from {{from}} to {{to}}",
    slid: "Snake! You slid from {{from}} to {{to}}",
    slidBy: "Snake! {{name}} slid from {{from}} to {{to}}",
    overshoot: "You need the exact roll to reach 100",
    overshootBy: "{{name}} needs the exact roll to reach 100",
    extraTurn: "You rolled a six — roll again!",
    extraTurnBy: "{{name}} rolled a six and rolls again",
    route: {
      ladder: "Ladder: square {{from}} → {{to}}",
      snake: "Snake: square {{from}} → {{to}}",
    },
    standings: "Race result",
    unit: {
      square: "square",
    },
    reason: {
      reached_finish: "by landing exactly on square 100",
    },
    a11y: {
      board: "Snakes and Ladders board with 100 squares, six snakes, and six ladders",
      lastMove: "{{name}} rolled {{roll}} and moved from square {{from}} to square {{landed}}",
      lastMoveFromStart: "{{name}} rolled {{roll}} and entered the board at square {{landed}}",
      overshoot:
        "{{name}} rolled {{roll}} and stayed on square {{from}} because reaching 100 needs an exact roll",
      ladder: "{{name}} climbed the ladder from square {{from}} to square {{to}}",
      snake: "{{name}} slid down the snake from square {{from}} to square {{to}}",
      extraTurn: "That six grants another roll",
    },
    rules: {
      title: "Snakes & Ladders guide",
      body: "On your turn, tap the die; your pawn moves by itself as far as you rolled. A ladder takes you from its foot to its top, and a snake from its head, the end with eyes, down to the tip of its tail. Every six earns another roll. The first pawn to reach square 100 with an exact roll wins; if you roll more, your pawn stays where it is. The others are placed by the square they stand on.",
    },
  },
  events: {
    snakesladders: {
      ladder: "climbed a ladder",
      snake: "slid down a snake",
    },
  },
};
