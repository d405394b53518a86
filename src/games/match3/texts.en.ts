/**
 * Holds the English texts, which code looks up by dotted path, such as `errors.no_match`. Some
 * paths are built at run time: the numbers under `symbol` are the gem kinds on the board, and the
 * names under `solo.goals` must match the goal ids. Names in double braces are filled in by the
 * caller and must keep their spelling. The endings `_one` and `_other` are the singular and plural
 * forms of one key. The guides state points, step limits and swap counts as plain words, so a
 * change to the rules must be repeated here by hand.
 */
export default {
  name: "Match-3 Duel",
  ui: {
    guidance: {
      line: {
        short: "Line up three matching pieces.",
        detail:
          "Swap neighbours to make a horizontal or vertical line of at least three identical pieces.",
      },
      next: {
        short: "Pick a direct neighbour.",
        detail:
          "Choose the piece above, below, left or right to swap. Diagonal swaps are unavailable.",
      },
    },
    yourTurn: "Your turn — make a match",
    firstHint: "Swap two neighbors to line up three alike",
    secondHint: "Choose a neighbor to swap",
    swapsLeft_one: "{{n}} swap left",
    swapsLeft_other: "{{n}} swaps left",
    lastSwap: "Last swap",
    unit: { points_one: "point", points_other: "points" },
    lastMove: "Last match: {{n}} points · Cascades: {{chains}}",
    lastMoveBy_one: "{{name}}: {{n}} points in one cascade",
    lastMoveBy_other: "{{name}}: {{n}} points in {{chains}} cascades",
    refreshed: "Board refreshed; scores are unchanged",
    draw: "A draw! Equal scores",
    reason: { complete: "after twelve moves each" },
    symbol: {
      0: "red diamond",
      1: "blue hexagon",
      2: "green triangle",
      3: "gold octagon",
      4: "pink pentagon",
      5: "white star",
    },
    a11y: {
      board: "Match-3 Duel board, seven rows and seven columns",
      gems: "Board gems",
      gem: "Row {{row}}, column {{col}}, {{symbol}} {{selected}}",
      selected: "selected",
      summary: "{{turn}}. Select neighboring gems to match three or more in a line.",
    },
    rules: {
      title: "Match-3 Duel guide",
      body: "You both play on one board of 7×7. On your turn, swap two neighbouring gems so that at least three alike stand in a row or a column.\nEvery gem that clears is worth 10 points; a line of four adds 20, and a line of five or more adds 50.\nThe gems above fall and new ones come; if they line up again, that second step counts double, and from the third step on everything counts triple. One swap has at most eight steps. When nothing can be matched any more the board is refreshed, which brings no points.\nEach of you has twelve swaps, and a big match earns no extra turn. Who begins is drawn by lot. The higher score wins, and equal scores are a draw. In ranked play both players have the same tools.",
    },
    solo: {
      score: "{{n}} points",
      scoreGoals: "{{n}} points · goals {{done}}/{{total}}",
      goalDone: "Goal complete: {{goal}}!",
      goalMet: "{{goal}} — done",
      goalOpen: "{{goal}} — still open",
      goals: {
        tripleChain: "Reach a ×3 cascade",
        fiveInLine: "Clear five in a line",
        points1000: "Score 1,000 in one run",
        swift500: "Score 500 within 15 swaps",
      },
      rules:
        "Swap two neighbouring gems so that at least three alike stand in a row or a column.\nEvery gem that clears is worth 10 points; a line of four adds 20, and a line of five or more adds 50.\nIf the falling gems line up again, that second step counts double, and from the third step on everything counts triple; one swap has at most eight steps. When nothing can be matched any more the board is refreshed, and you keep your points.\nThere are no turns, no clock and no limit on swaps. Your run and your best score stay on this device and count neither for a rank nor for rewards. Four goals are there if you like: once reached, each stays reached in every later run.",
    },
  },
  errors: {
    out_of_bounds: "That gem is outside the board",
    not_adjacent: "Choose two neighboring gems",
    no_match: "That swap does not create a match",
  },
  events: { match3: { gems_swapped: "swapped gems" } },
};
