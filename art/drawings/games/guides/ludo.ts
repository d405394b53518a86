import { raised } from "../../../kit/flat";
import { box, oval, polygon, star } from "../../../kit/outline";
import { fill } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import pieces from "../../pieces/ludo";
import { seats } from "../../pieces/set";
import { face } from "./dice";
import { burst, cells, goal, lesson, plate, tablePieces, way } from "./lesson";

const SIZE = 70;
const PALE = "#fff3da";
const at =
  (left: number, top: number) =>
  (column: number, row: number): Point => [left + (column + 0.5) * SIZE, top + (row + 0.5) * SIZE];
const piece = tablePieces(pieces);
const pawn = ([x, y]: Point, seat: keyof typeof seats) =>
  piece(`ludo/pawn-${seat}`, [x, y - 8], 80);

const yard = at(290, 40);
const track = at(116, 145);
const lane = at(150, 145);

export default lesson(
  "ludo",
  {
    // After a six a red pawn leaves the yard for its start square.
    enter: group(
      {},
      face(86, 180, 92, 6),
      raised(box(170, 76, 208, 208, 34), seats.red, 9),
      raised(box(194, 100, 160, 160, 26), "ivory", 4),
      ...[
        [236, 142],
        [312, 142],
        [236, 218],
        [312, 218],
      ].map(([x, y]) => fill(oval(x!, y!, 25), seats.red.base)),
      pawn([236, 142], "red"),
      pawn([236, 218], "red"),
      pawn([312, 218], "red"),
      cells({ at: [yard(2, 0)[0] - 35, 75], columns: 4, rows: 3, size: SIZE }, (x, y) =>
        y === 0 ? (x === 0 ? seats.red.light : PALE) : y === 1 && x < 4 ? "#f0dcb6" : PALE,
      ),
      goal(...yard(2, 0.5), 25),
      way([312, 118], [yard(2, 0.5)[0] - 8, 92], 22),
      pawn([312, 142], "red"),
    ),
    // A red pawn lands on a blue one on an ordinary square; the blue pawn goes back to its yard.
    move: group(
      {},
      face(86, 90, 76, 3),
      cells({ at: [116, 145], columns: 7, rows: 1, size: SIZE }, () => PALE),
      raised(box(560, 236, 108, 92, 20), seats.blue, 7),
      burst(track(4, 0)[0], track(4, 0)[1], 42, "#ffc23e"),
      pawn(track(1, 0), "red"),
      way([track(1, 0)[0], 140], [track(4, 0)[0] - 10, 138], 34),
      pawn(track(4, 0), "blue"),
      way([track(4, 0)[0] + 20, 210], [556, 282], -22, "#8fd0f5"),
    ),
    // An exact roll brings the pawn to the end of its coloured lane, beside the middle of the board.
    finish: group(
      {},
      face(86, 180, 92, 3),
      cells({ at: [150, 75], columns: 5, rows: 3, size: SIZE }, (x, y) =>
        y === 1 && x > 0 ? seats.red.light : PALE,
      ),
      plate(502, 75, 210, 206, "ivory", 10),
      fill(
        polygon([
          [504, 78],
          [607, 180],
          [504, 280],
        ]),
        seats.red.base,
      ),
      fill(
        polygon([
          [504, 76],
          [710, 76],
          [607, 180],
        ]),
        seats.green.base,
      ),
      fill(
        polygon([
          [504, 282],
          [710, 282],
          [607, 180],
        ]),
        seats.yellow.base,
      ),
      fill(
        polygon([
          [710, 78],
          [607, 180],
          [710, 280],
        ]),
        seats.blue.base,
      ),
      fill(star(...lane(4, 0), 22, 10, 5, 2), "#ffe9b0"),
      goal(...lane(4, 0), 30),
      pawn(lane(1, 0), "red"),
      way([lane(1, 0)[0], 138], [lane(4, 0)[0] - 6, 146], 30),
    ),
  },
  pieces,
);
