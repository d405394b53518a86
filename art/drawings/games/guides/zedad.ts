import {
  canalShapes,
  drawn,
  drawnTile,
  gardenShapes,
  SEATS,
  SLAB,
  WATER,
} from "../../../../src/games/zedad/pictures";
import { box, oval } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { cells, lesson, verdict } from "./lesson";

const SIZE = 112;
const [LEFT, TOP] = [70, 12];
/** The middle row of the board, from the spring to the eastern gate. */
const at = (column: number): Point => [LEFT + (column + 0.5) * SIZE, TOP + 1.5 * SIZE];
const GARDEN: Point = [612, at(0)[1]];

/** Scales a drawing of the table (64 by 64) to a cell. */
const square = ([x, y]: Point, width: number, drawing: string): Svg =>
  place(x, y, { scale: width / 64 }, place(-32, -32, {}, drawing));

const spring = (): Svg =>
  group(
    {},
    drawn(SLAB),
    drawn(canalShapes("source")),
    ...(
      [
        [21, "#9b7b45"],
        [17, WATER.bed],
        [14, WATER.body],
        [6, WATER.light],
      ] as const
    ).map(([r, colour]) => fill(oval(32, 32, r), colour)),
  );

/** A tile of the first player, with marks in its corners. */
const laid = (): Svg =>
  group(
    {},
    drawnTile("straight", 1),
    ...[11.5, 52.5].flatMap((x) =>
      [11.5, 51.5].map((y) =>
        group({}, fill(oval(x, y, 7), SEATS[0].dark), fill(oval(x, y, 4.8), SEATS[0].color)),
      ),
    ),
  );

export default lesson("zedad", {
  // Water flows from the spring through three tiles into the garden at the edge.
  learn: group(
    {},
    fill("M0 0H720V360H0z", linear(["#d8875a", "#8d472c"], 40)),
    fill(box(-40, -20, 574, 400, 18), "#2b1510"),
    stroke(box(-40, -20, 574, 400, 18), "#9b7b45", 5),
    stroke(`M526 ${GARDEN[1]}H${GARDEN[0]}`, "#9b7b45", 42),
    stroke(`M518 ${GARDEN[1]}H${GARDEN[0]}`, WATER.bed, 32),
    stroke(`M518 ${GARDEN[1]}H${GARDEN[0]}`, WATER.body, 20),
    cells(
      { at: [LEFT - SIZE, TOP], columns: 5, rows: 3, size: SIZE, gap: 9, round: 17 },
      () => "#a88a6c",
    ),
    cells(
      { at: [LEFT - SIZE, TOP], columns: 5, rows: 3, size: SIZE, gap: 14, round: 15 },
      (x, y) => ((x + y) % 2 ? "#5a3226" : "#4a281e"),
    ),
    square(at(0), SIZE, spring()),
    ...[1, 2, 3].map((column) => square(at(column), SIZE, laid())),
    square(GARDEN, 150, drawn(gardenShapes(0))),
    verdict(664, 118, true),
  ),
});
