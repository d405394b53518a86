/**
 * Holds the English texts, addressed by dotted keys such as `ui.moveChoice`. Names in double
 * braces are filled in by the caller and must match the values passed there, for example `from`
 * and `to`. Some keys are assembled in code: `lostRollInWords` adds `By` or `Watching` to `noSix`
 * and `noMove`, so a search for the full key won't find that use. Short texts are also joined into
 * longer ones: a pawn moving from position 3 to 5 reads "Pawn 1: Square 4 to Square 6", built from
 * `pawn`, `square` and `moveChoice`. They must therefore still read well as fragments.
 */
export default {
  name: "Iranian Ludo",
  ui: {
    guidance: {
      move: {
        short: "Tap a pawn with a ring.",
        detail:
          "You can also choose it beside the die. Even if only one pawn can move, tap it to play.",
      },
      six: {
        short: "Roll a six to leave the yard.",
        detail:
          "Tap the die. On a six, tap a pawn in the yard or use the move button beside the die.",
      },
      roll: {
        short: "Roll and look for rings.",
        detail: "Rings show which pawns can move. You need an exact roll to reach home.",
      },
    },
    a11y: {
      board: "Iranian Ludo board, 11 by 11",
      rolled: "Rolled {{n}}",
      yard: "in the yard",
    },
    yourTurn: "Your turn",
    rollHint: "Roll the die",
    rollHintSix: "Roll the die, 6 to enter",
    waitRoll: "Waiting for a roll",
    waitMove: "Waiting for a move",
    moveHint: "Pick a piece and make your move",
    chooseMove: "Which pawn moves?",
    pawn: "Pawn {{n}}",
    moveCaptures: "sends {{names}}'s pawn back",
    moveHit: "Hit!",
    listSeparator: ", ",
    pawnHome: "Pawn home! {{n}} of 4",
    pawnHomeBy: "{{name}}: a pawn home, {{n}} of 4",
    yourPawnsHome: "you had {{n}} of 4 pawns home",
    moveEnterShort: "Bring in",
    rolling: "Rolling the die…",
    moveEnter: "Bring out a new pawn",
    moveChoice: "{{from}} to {{to}}",
    square: "Square {{n}}",
    lane: "Home lane {{n}}",
    homeCell: "Home",
    noMove: "You have no legal move. The turn passes to the next player.",
    noMoveBy: "{{name}} had no move—next player up!",
    noMoveWatching: "No move there—next player up!",
    noSix: "Only a 6 brings a pawn out. Next player’s turn.",
    noSixBy: "{{name}} needed a 6 to bring a pawn out",
    noSixWatching: "A 6 was needed to bring a pawn out",
    dice: "Die",
    reason: {
      home: "by getting every piece home",
    },
    captured: "You knocked {{victim}}’s pawn back! 💥",
    capturedYou: "{{name}} knocked your pawn back! 💥",
    capturedBy: "{{name}} knocked {{victim}}’s pawn back! 💥",
    standings: "How everyone finished",
    rules: {
      title: "Iranian Ludo guide",
      body: "Each player has four pieces, and only a six brings one out of the yard. Every move made with a six earns another roll; three sixes in a row carry no penalty. A piece moves exactly the number rolled, and two of your own pieces can’t share a square. If a roll leaves you no legal move, even a six, the turn passes to the next player. Land on a rival’s piece and it goes back to its yard; only a piece on its own coloured start square is safe. You need an exact roll to finish, and the first player to bring all four pieces home wins.",
    },
    unit: {
      home: "home",
    },
  },
  errors: {
    already_rolled: "You've rolled—now send a piece on its way",
    must_roll_first: "Roll the die first. 🎲",
    invalid_piece: "That piece isn't ready to move yet",
    illegal_piece_move: "That piece can't go anywhere with this roll",
  },
};
