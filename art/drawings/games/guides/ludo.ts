import { HOME, START, TRACK_LENGTH, YARD } from "../../../../src/games/ludo/board";
import { START_ARROW } from "../../../../src/games/ludo/startArrow";
import {
  BOARD_SIZE,
  CELL_SIZE,
  pieceSpot,
  yardCentre,
} from "../../../../src/games/ludo/table/layout";
import { raised, shade } from "../../../kit/flat";
import { box, oval, polygon, star } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import type { Tone } from "../../../kit/palette";
import { define, el, group, type Point, place, type Svg } from "../../../kit/svg";
import pieces from "../../pieces/ludo";
import { seats } from "../../pieces/set";
import { face } from "./dice";
import { arrow, burst, goal, lesson, tablePieces } from "./lesson";

type Seat = keyof typeof seats;

const piece = tablePieces(pieces);
const IVORY: Tone = { light: "#fffaf0", base: "#f1e6cf", deep: "#a8977a" };
/** Clockwise from the upper left. */
const CORNERS: readonly Seat[] = ["red", "blue", "green", "yellow"];
const HALF = BOARD_SIZE / 2;

/** The place of a piece, calculated as on the table. */
function spot(seat: Seat, position: number, index = 0): Point {
  const { x, y } = pieceSpot(CORNERS.indexOf(seat), position, index);
  return [x, y];
}

const pawn = (seat: Seat, position: number, index = 0): Svg => {
  const [x, y] = spot(seat, position, index);
  return piece(`ludo/pawn-${seat}`, [x, y - 7], 64);
};

const around = ([x, y]: Point, size: number, round: number) =>
  box(x - size / 2, y - size / 2, size, size, round);

function tiles(colour: Tone, places: readonly Point[]): Svg {
  const tile = define("g", {}, raised(around([0, 0], CELL_SIZE - 4, 9), colour, 3));
  return group({}, ...places.map(([x, y]) => el("use", { href: `#${tile}`, x, y })));
}

const positions = (from: number, to: number) =>
  Array.from({ length: to - from }, (_, index) => from + index);

function yard(seat: Seat, corner: number): Svg {
  const { x, y } = yardCentre(corner);
  const { light, deep } = seats[seat];
  return group(
    {},
    raised(around([x, y], 196, 26), seats[seat], 6),
    fill(around([x, y], 150, 23), IVORY.base),
    ...positions(0, 4).map((index) => {
      const [padX, padY] = spot(seat, YARD, index);
      return group(
        {},
        fill(oval(padX, padY + 10, 25, 14), deep),
        fill(oval(padX, padY + 11, 22, 12), light),
      );
    }),
  );
}

const ARROW = polygon(START_ARROW);

const board = group(
  {},
  fill(box(0, 0, BOARD_SIZE, BOARD_SIZE, 30), linear(["#28335c", "#161d3a"], 70)),
  stroke(box(9, 9, BOARD_SIZE - 18, BOARD_SIZE - 18, 23), "#d7b978", 2, { opacity: 0.5 }),
  ...CORNERS.map(yard),
  tiles(
    IVORY,
    CORNERS.flatMap((seat) => positions(START + 1, TRACK_LENGTH / 4).map((at) => spot(seat, at))),
  ),
  ...CORNERS.map((seat, corner) =>
    group(
      {},
      tiles(
        seats[seat],
        [START, ...positions(TRACK_LENGTH, HOME + 1)].map((at) => spot(seat, at)),
      ),
      fill(star(...spot(seat, HOME), 16, 7.5, 5, 2), "#ffe9b0"),
      place(...spot(seat, START), { turn: corner * 90 }, fill(ARROW, "#fff8e6")),
    ),
  ),
  ...CORNERS.map((seat, corner) =>
    place(
      HALF,
      HALF,
      { turn: corner * 90 },
      fill(
        polygon([
          [0, 0],
          [-24, -24],
          [-24, 24],
        ]),
        seats[seat].base,
      ),
    ),
  ),
);

/** The pieces waiting in a yard. */
const waiting = (seat: Seat, count = 4): Svg =>
  group({}, ...positions(0, count).map((index) => pawn(seat, YARD, index)));

/** The upper left part of the board, or a lower one with `top`, next to the rolled die. */
const part = (roll: number, scale: number, top: number, ...drawn: readonly Svg[]): Svg =>
  group({}, place(134, -top * scale, { scale }, board, ...drawn), face(68, 180, 84, roll));

const above = ([x, y]: Point, by: number): Point => [x, y - by];

export default lesson(
  "ludo",
  {
    // After a six, a red pawn moves from the yard to its start square.
    enter: part(
      6,
      1.16,
      -8,
      waiting("red", 3),
      waiting("blue"),
      goal(...spot("red", START), 19),
      arrow(
        [spot("red", YARD, 3)[0] - 22, spot("red", YARD, 3)[1] + 4],
        above(spot("red", START), 12),
        -14,
      ),
      pawn("red", YARD, 3),
    ),
    // A red pawn lands on a blue one on an ordinary square, which sends the blue pawn back to its
    // yard.
    move: part(
      3,
      0.94,
      -12,
      waiting("blue", 3),
      waiting("red", 3),
      burst(...spot("red", 8), 36, "#ffc23e"),
      shade(...spot("red", 8), 20),
      pawn("blue", TRACK_LENGTH - 2),
      pawn("red", 5),
      arrow(
        [spot("red", 5)[0] - 20, spot("red", 5)[1] - 14],
        [spot("red", 8)[0] - 22, spot("red", 8)[1] + 4],
        16,
      ),
      arrow(
        [spot("red", 8)[0] + 24, spot("red", 8)[1] + 4],
        [spot("blue", YARD, 3)[0] - 20, spot("blue", YARD, 3)[1] + 4],
        16,
        "#8fd0f5",
      ),
    ),
    // An exact roll takes the pawn to the end of its coloured lane.
    finish: part(
      3,
      1.16,
      156,
      waiting("red", 3),
      waiting("blue"),
      waiting("green"),
      waiting("yellow"),
      goal(...spot("red", HOME), 20),
      pawn("red", TRACK_LENGTH),
      arrow(above(spot("red", TRACK_LENGTH), 42), above(spot("red", HOME), 20), 26),
    ),
  },
  pieces,
);
