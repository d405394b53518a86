/**
 * Holds the English texts, which the code finds by dotted keys such as `ui.a11y.line`. Names in
 * double braces are filled in by the caller, so they must match the values it passes; `content` in
 * that text is itself the text of `open` or `drawn`. Keys ending in `_one` and `_other` form a
 * pair, and callers leave the ending out: `ui.chain` with 1 speaks of a box, with 3 of boxes. The
 * numbers in the guide follow from 6 by 6 dots: 2 × 6 × 5 = 60 lines and 5 × 5 = 25 boxes.
 */
export default {
  name: "Dots & Boxes",
  ui: {
    guidance: {
      again: {
        short: "You closed a box. Draw again.",
        detail: "Every fourth side claims a box and gives you another move.",
      },
      edge: {
        short: "Join two neighbouring dots.",
        detail:
          "Tap a free horizontal or vertical gap. The player who draws the last side claims the box.",
      },
    },
    yourTurn: "Your turn, friend",
    moveHint: "Draw a faint line",
    remaining_one: "{{n}} line left",
    remaining_other: "{{n}} lines left",
    chain_one: "{{name}} has closed {{n}} box this turn and draws again",
    chain_other: "{{name}} has closed {{n}} boxes this turn and draws again",
    yourChain_one: "{{n}} box yours this turn — you're up again!",
    yourChain_other: "{{n}} boxes yours this turn — you're up again!",
    reason: {
      complete: "on the count",
    },
    unit: {
      boxes_one: "box",
      boxes_other: "boxes",
    },
    a11y: {
      board: "Dots and Boxes board, 6 by 6 dots",
      counts: "circles {{first}}, diamonds {{second}}, {{remaining}}",
      horizontal: "horizontal",
      vertical: "vertical",
      lastMove: "Last line {{orientation}}, row {{row}}, column {{col}}",
      closed_one: "That line closed {{n}} box",
      closed_other: "That line closed {{n}} boxes",
      lines: "Board lines",
      line: "{{orientation}} line, row {{row}}, column {{col}}: {{content}}",
      open: "open",
      drawn: "drawn by {{name}}",
      drawnYou: "drawn by you",
    },
    rules: {
      title: "Dots & Boxes guide",
      body: "The board has 6×6 dots. On your turn, draw one line between two neighbouring dots. Whoever draws the fourth side of a box owns it and draws again at once, so a chain can give several boxes in a row; one line can even complete two. When all 60 lines are drawn, the player with more boxes wins; with 25 boxes there is no tie. Draw lines that give your rival nothing, and when nothing safe is left, open the shortest chain.",
    },
  },
  events: {
    dotsboxes: {
      boxes_closed_one: "closed {{count, number}} box",
      boxes_closed_other: "closed {{count, number}} boxes",
      line_drawn: "drew a line",
    },
  },
  errors: {
    bad_orientation: "A line runs across or down, nothing else",
    out_of_bounds: "That line isn't on the board",
    line_taken: "Somebody already drew that one — pick another",
  },
};
