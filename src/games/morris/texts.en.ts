/**
 * Holds the English wording of the morris table, its guide, its refusals and its events as one
 * nested object, looked up by key. The keys are a contract with the code: `refusalOf` returns
 * paths such as `errors.point_taken`, and `color` uses the same `w` and `b` as the men on the
 * board, so a renamed key loses its text. Names in double braces are filled in at display time and
 * must keep their spelling, though a sentence may place them anywhere. The endings `_zero`, `_one`
 * and `_other` choose the form by number: five men use `pieces_other` and read "5 men".
 */
export default {
  name: "Nine Men's Morris",
  ui: {
    guidance: {
      place: {
        short: "Place a piece on a free point.",
        detail:
          "Three friendly pieces on one complete line form a mill and let you remove a rival piece.",
      },
      take: {
        short: "Remove a piece outside a mill.",
        detail: "You can break an opponent’s mill only if every opposing piece is in a mill.",
      },
      move: {
        short: "Pick a piece, then its destination.",
        detail:
          "Select a piece to see legal destinations. Occupy all three points of a line to form a mill.",
      },
      inside: {
        short: "You can take a piece from a mill.",
        detail:
          "Every opposing piece is in a mill. This time you can tap any marked opponent’s piece to remove it.",
      },
      fly: {
        short: "Fly to any open point.",
        detail:
          "With three pieces left, choose one and tap any empty point. It can be across the board.",
      },
    },
    yourTurn: "Your turn, friend",
    placeHint: "Place a {{color}} man on a glowing point",
    moveHint: "Pick a {{color}} man to slide along a line",
    moveChoices: "Choose a glowing landing",
    removeHint: "Mill! Take a {{color}} man",
    millTaking: "{{name}} made a mill and takes a {{color}} man",
    color: { w: "white", b: "black" },
    flyingHint: "Three men left — fly to any empty point!",
    pieces_zero: "No men on the board",
    pieces_one: "{{n}} man",
    pieces_other: "{{n}} men",
    inHand: "{{n}} in hand",
    seatDetail: "{{onBoard}} · {{hand}}",
    flying: "Flying! ✈️",
    drawNear_one: "One more move without a mill and the game is drawn",
    drawNear_other: "{{n}} more moves without a mill and the game is drawn",
    draw: "It's a draw! Dead even ⚖️",
    materialRemaining: "Men left: White {{white}} — Black {{black}}",
    reason: {
      reduced: "when a player was reduced to two men",
      no_moves: "when a player had no legal moves",
      no_progress: "as no mill was made for too long",
    },
    a11y: {
      board: "Nine Men's Morris board, 24 points",
      points: "Board points",
      point: "Row {{row}}, column {{col}}: {{content}}",
      place: "row {{row}}, column {{col}}",
      empty: "empty",
      white: "white man",
      black: "black man",
      withStatus: "{{what}}, {{status}}",
      placeable: "you can place here",
      movable: "can move",
      selected: "picked up",
      landing: "a legal landing",
      removable: "can be taken",
      last: {
        place: "{{man}} placed on {{place}}",
        move: "{{man}} from {{from}} to {{to}}",
        remove: "{{man}} taken from {{place}}",
      },
      mill: "a mill",
    },
    rules: {
      title: "Nine Men's Morris guide",
      body: "Each player has nine men; chance decides who plays White, and White starts. First you take turns placing men on empty points. When your hand is empty, you slide a man along a line to a neighbouring empty point. Three of your men on one line are a mill: take one rival man off the board. A man inside a mill is safe while any other is free. With your last three men you fly to any empty point. You win by cutting your rival down to two men or by leaving them no move. When sixty moves in a row pass after the placing without a mill, the game is a draw.",
    },
  },
  errors: {
    wrong_phase: "That move doesn't fit this moment",
    no_removal: "There's no mill to cash in right now",
    must_remove: "You made a mill! Take a rival man first",
    bad_point: "That point isn't on the board",
    point_taken: "That point is taken — pick an empty one",
    no_piece: "There's no man there",
    not_your_piece: "That's your rival's man! Pick one of your own",
    not_adjacent: "You can only slide along a line to a neighboring point",
    no_legal_move: "That man has no legal move — pick a glowing one",
    remove_own: "You can't take your own man! Tap one of your rival's",
    in_mill: "That man sits in a mill and is safe — take a free one",
  },
  events: {
    morris: {
      piece_placed: "a piece was placed",
      piece_removed: "a piece was removed",
    },
  },
};
