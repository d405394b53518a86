/**
 * Supplies the English wording for Sudoku as one nested object, which code looks up by key path,
 * so a renamed key or placeholder must change wherever it is used. Names in double braces are
 * filled in at display time, and `_one` and `_other` pairs hold the singular and plural of one
 * message. Keys ending in `Mine` or `You` speak to the player; their partners name someone else.
 * `closed` names a single unit and `unitList` joins up to three, because one digit can complete a
 * row, a column and a box together: that digit earns 1 + 3 = 4 points by the `rules` text.
 */
export default {
  name: "Sudoku",
  ui: {
    guidance: {
      cell: {
        short: "Start with a nearly full row.",
        detail:
          "Tap an empty cell and look for the missing digits in its row. Rule out any you see in its column or small box.",
      },
      digit: {
        short: "Rule out repeated digits.",
        detail:
          "Eliminate digits already in this row, column or box. If several options remain, use Notes to mark them.",
      },
      notes: {
        short: "Notes mark possibilities.",
        detail: "Tap a digit to add or remove its mark. Turn notes off to enter your answer.",
      },
    },
    yourTurn: "Your turn, friend",
    moveHint: "Choose a cell and its number",
    cardStat: "{{points}} pts · {{mistakes}}/{{limit}} wrong",
    cardStatSolo: "{{points}} pts · {{mistakes}}✕",
    notes: "Notes",
    notesOn: "Notes mode is on",
    notesOff: "Notes mode is off",
    wrong: "Wrong — that's a mistake",
    wrongBy: "{{name}} was wrong — mistake {{n}} of {{limit}}",
    standInMiss: "{{name}}'s automatic guess was wrong — no mistake counted",
    standInMissYou: "Your automatic guess was wrong — no mistake counted",
    closedMine: "You closed the {{units}}! +{{points}}",
    closedBy: "{{name}} closed the {{units}} · +{{points}}",
    closed: { row: "row", col: "column", box: "box" },
    unitList: { one: "{{a}}", two: "{{a}} and {{b}}", three: "{{a}}, {{b}} and {{c}}" },
    left_one: "{{n}} cell to go",
    left_other: "{{n}} cells to go",
    status: {
      selected: "Row {{row}}, column {{col}} — choose a digit",
      noteSelected: "Notes for row {{row}}, column {{col}} — mark digits",
      notes: "Notes are on — select any empty cell",
      correct: "{{name}} solved a cell · +{{points}} · {{left}}",
      correctMine: "You solved a cell · +{{points}} · {{left}}",
      wrong: "{{name}} made a mistake · {{left}}",
      wrongMine: "You made a mistake · {{left}}",
      checking: "Checking {{digit}} at row {{row}}, column {{col}}…",
      standInWrong:
        "{{name}}'s time ran out · the automatic guess was wrong, but no mistake was counted · {{left}}",
      standInWrongYou:
        "Your time ran out · the automatic guess was wrong, but no mistake was counted · {{left}}",
      standInCorrect:
        "{{name}}'s time ran out · a cell was filled automatically, for no points · {{left}}",
      standInCorrectYou:
        "Your time ran out · a cell was filled automatically, for no points · {{left}}",
    },
    draw: "It's a draw! Level on points ⚖️",
    reason: {
      filled: "grid complete, on points",
      filledDraw: "grid complete, level on points",
      mistakes: "on {{mistakes}} mistakes",
    },
    a11y: {
      board: "Sudoku grid, 9 by 9",
      legend: "Puzzle givens are light; player entries use bold seat-colored ink",
      cells: "Cells of the grid",
      cell: "Row {{row}}, column {{col}}: {{content}}",
      empty: "empty",
      noted: "empty, noted {{digits}}",
      digit: "Place digit {{digit}}",
      notesToggle: "Notes mode",
      notesOn: "Notes mode is on",
      selected: "Row {{row}}, column {{col}} selected; available digits {{digits}}",
      lastCorrect_one:
        "{{name}} correctly placed {{digit}} at row {{row}}, column {{col}} for {{n}} point",
      lastCorrect_other:
        "{{name}} correctly placed {{digit}} at row {{row}}, column {{col}} for {{n}} points",
      lastCorrectMine_one:
        "You correctly placed {{digit}} at row {{row}}, column {{col}} for {{n}} point",
      lastCorrectMine_other:
        "You correctly placed {{digit}} at row {{row}}, column {{col}} for {{n}} points",
      lastStandInCorrect:
        "{{name}}'s time ran out; {{digit}} was placed at row {{row}}, column {{col}} for no points",
      lastStandInCorrectYou:
        "Your time ran out; {{digit}} was placed at row {{row}}, column {{col}} for no points",
      lastWrong: "{{name}} tried {{digit}} at row {{row}}, column {{col}} and was wrong",
      lastWrongMine: "You tried {{digit}} at row {{row}}, column {{col}} and were wrong",
      lastStandInWrong:
        "{{name}}'s time ran out; an automatic {{digit}} at row {{row}}, column {{col}} was wrong, and no mistake was counted",
      lastStandInWrongYou:
        "Your time ran out; an automatic {{digit}} at row {{row}}, column {{col}} was wrong, and no mistake was counted",
    },
    rules: {
      title: "Competitive Sudoku guide",
      body: "You both fill one grid. On your turn, choose an empty cell and its digit: every row, every column and every 3×3 box takes each digit from 1 to 9 once. A correct digit earns 1 point, and 1 more for each row, column or box that it completes. A wrong digit leaves the cell empty and costs a mistake; 3 mistakes lose the game. A digit that already stands in that row, column or box isn't placed and is no mistake. Right or wrong, the turn passes. If your time runs out, one digit is tried for you, for no points and no mistake. Once the grid is full, the higher score wins; equal scores draw.",
    },
    solo: {
      play: "Solve at your own pace",
      complete: "Puzzle complete — nicely solved!",
      closed: "You closed the {{units}}!",
      solvedNotice: "Puzzle solved!",
      wrong: "That digit does not fit the solution. Try again.",
      rules: {
        title: "Solo Sudoku",
        body: "Every row, every column and every 3×3 box takes each digit from 1 to 9 once, and there is only one solution. Notes mark what a cell may hold. A wrong guess leaves the cell empty; there is no timer and no limit to your mistakes. The puzzle is saved on this device. You collect points as in a duel, for yourself only: they bring no rank and no reward. A hint shows a digit that you can work out now, and where it goes; you enter it yourself. Your best here is the puzzle with the fewest mistakes; the hints you used stand beside it. Play time counts only while the puzzle is on screen and not paused, and your fastest solve is kept.",
        gotIt: "Start solving",
      },
      mistakes_one: "mistake",
      mistakes_other: "mistakes",
      hint: "Hint",
      hintLabel: "Show one reasoning step",
      hintSingle: "Only {{digit}} fits row {{row}}, column {{col}}",
      hintOnly: "{{digit}} has one place in this {{unit}}: row {{row}}, column {{col}}",
      noHint: "No single step is left — try notes",
      units: { row: "row", col: "column", box: "box" },
      completeWith: "Solved — {{mistakes}}, {{hints}}",
      mistakeCount_one: "{{n}} mistake",
      mistakeCount_other: "{{n}} mistakes",
      hintCount_one: "{{n}} hint",
      hintCount_other: "{{n}} hints",
      dailyTitle: "Sudoku Today",
      dailyTime: "Play time {{time}}",
      timeLine: "{{time}} of play · best {{best}}",
      timeNewBest: "{{time}} of play — your fastest yet!",
    },
  },
  errors: {
    out_of_bounds: "That cell isn't on the grid",
    bad_digit: "Only the digits 1 to 9 can go in a cell",
    cell_filled: "That cell is taken — pick an empty one",
    digit_conflict: "That digit is already in this row, column or box — try another",
    unsolvable: "This grid is inconsistent and can't be continued",
  },
  events: {
    sudoku: {
      digit_placed: "placed {{digit, number}} correctly",
      digit_missed: "placed {{digit, number}} wrongly",
      puzzle_dealt: "Grid dealt — {{toFill, number}} cells to fill",
    },
  },
};
