/*
 * Draws a finished board from five strings, one character per cell, and puts the two marks beside
 * it as loose pieces. The colours come from the game's own marks, so both stay alike.
 */
import { MARK_COLORS } from "../../../src/games/tictactoe/marks";
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const { x, o } = MARK_COLORS;
const cross = sculpt(
  9,
  stroke("M-36-36L36 36M36-36L-36 36", linear([x.light, x.color, x.deep], 60), 30),
);
const nought = sculpt(9, stroke(oval(0, 0, 37), linear([o.light, o.color, o.deep], 60), 29));
const cell = fill(box(-37, -37, 74, 74, 14), linear(["#2a3b80", "#16225a"], 60));
const wonCell = fill(box(-37, -37, 74, 74, 14), linear(["#ffe29a", "#e0973a"], 60));

/** A 5×5 board on which four in a line win. The first four crosses form a line. */
const board = ["X..O.", ".X.O.", "..X..", ".O.X.", "O..X."];

/**
 * A cell is golden when it holds a cross and its column equals its row, which fits just this
 * falling diagonal: the cross at column 3, row 4 stays plain. Another winning line needs another
 * test. Inside the callback x is a column and hides the colour set x above.
 */
export default gameSet({
  id: "tictactoe",
  loading: 3,
  ground: "night",
  motif: group(
    {},
    lifted(10, sculpt(6, fill(box(-216, -216, 432, 432, 34), linear(["#5a76c9", "#22357c"], 60)))),
    ...board.flatMap((row, y) =>
      [...row].map((mark, x) =>
        place(
          (x - 2) * 82,
          (y - 2) * 82,
          {},
          mark === "X" && x === y ? wonCell : cell,
          mark === "."
            ? ""
            : lifted(3, place(0, 0, { scale: 0.72 }, mark === "X" ? cross : nought)),
        ),
      ),
    ),
  ),
  loose: [cross, nought, cross],
});
