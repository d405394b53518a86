/*
 * Paints the board onto a canvas in layers: frame, tiles, start area, ladders, snakes and finally
 * the numbers. The order matters, since later layers cover earlier ones. Positions come from the
 * layout module in board units. The small helpers at the end set their own colours and line
 * widths, so painters save and restore the context just for caps, shadows and transforms.
 */
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { FINAL_SQUARE, LADDERS, type Link, SNAKES } from "../board";
import { BOARD, linkPath, type Point, squareCell, squareCentre } from "./layout";

type Context = CanvasRenderingContext2D;
type Fill = string | CanvasGradient;

/**
 * Lists are gradient stops from top to bottom, except `wood`, which holds a ladder's edge, main
 * and highlight colours.
 */
const COLORS = {
  plate: ["#e6c581", "#b08a4b", "#86632f"],
  field: ["#24375c", "#111a31"],
  rim: "#b49a68",
  paleGold: "#ffec9d",
  mint: "#8ff4dc",
  wood: ["#7a4f18", "#d99a3a", "#ffd98a"],
  line: "#090d16",
  numbers: "#dbe5ff",
};
/** Columns alternate in colour, which makes a row easier to follow. */
const TILES = [
  ["#3a619c", "#2d4f84"],
  ["#294873", "#213b62"],
] as const;
/** Snakes that cross each other need different colours. */
const SKINS = [
  { deep: "#0c4a3c", body: "#1f9b7b", light: "#7ff0c8" },
  { deep: "#5a1630", body: "#c9415f", light: "#ffa9b5" },
  { deep: "#3a1f66", body: "#8454c9", light: "#d3b5ff" },
] as const;

interface Labels {
  /** Formats a square's number in localized digits. */
  square(square: number): string;
  start: string;
}

export function paintBoard(context: Context, labels: Labels): void {
  const { mint, paleGold, rim, field, plate } = COLORS;
  // Each box lies inside the one before, so the uncovered margins form the frame.
  fillBox(context, [0, 0, BOARD.width, BOARD.height], 30, shade(context, 0, BOARD.height, plate));
  fillBox(context, [17, 13, 586, 586], 32, "#050914");
  fillBox(context, [22, 16, 576, 576], 28, shade(context, 16, 592, field));
  strokeBox(context, [23, 17, 574, 574], 27, rim, 3);
  for (let square = 1; square <= FINAL_SQUARE; square++) paintTile(context, square);
  for (const [square, color] of [
    [1, mint],
    [FINAL_SQUARE, paleGold],
  ] as const) {
    const { x, y } = squareCentre(square);
    strokeBox(context, [x - 24, y - 24, 48, 48], 7, color, 2.5);
  }
  paintStart(context, labels.start);
  for (const link of LADDERS) paintLadder(context, link);
  for (const [index, link] of SNAKES.entries()) {
    // The skins repeat after three snakes, so the first and the fourth look the same. The order of
    // `SNAKES` therefore decides which ones share a colour.
    paintSnake(context, link, SKINS[index % SKINS.length]!);
  }
  // Drawn last, so that ladders and snakes don't cover the numbers.
  context.textAlign = "center";
  context.textBaseline = "middle";
  // Round joins keep the thick outline from forming spikes at the sharp corners of digits.
  context.lineJoin = "round";
  for (let square = 1; square <= FINAL_SQUARE; square++) {
    const isEnd = square === 1 || square === FINAL_SQUARE;
    const { x, y } = squareCentre(square);
    context.font = `800 ${isEnd ? 19 : 16}px ${GAME_FONT_FAMILY}`;
    // Numbers sit in the tile's upper left; the last square's is centred horizontally.
    const aside = square === FINAL_SQUARE ? 0 : -12;
    const color = isEnd ? "#fff4c9" : COLORS.numbers;
    write(context, labels.square(square), { x: x + aside, y: y - 14 }, color);
  }
}

function paintTile(context: Context, square: number): void {
  const { x, y } = squareCentre(square);
  const { row } = squareCell(square);
  // Adding the row cancels the change of direction between rows, so a column keeps its tone.
  // Squares 1 and 20 are both leftmost: 1 + 9 + 1 = 11 and 20 + 8 + 1 = 29 are both odd.
  const tones = TILES[(square + row + 1) % 2]!;
  // A tile is 50 wide in a cell of 54, which leaves a gap of 4. Gradients use canvas coordinates,
  // so one is made to span this tile's height.
  fillBox(context, [x - 25, y - 25, 50, 50], 8, shade(context, y - 25, y + 25, tones));
  strokeBox(context, [x - 25, y - 25, 50, 50], 8, "rgb(226 194 128 / .85)", 1.75);
}

function paintStart(context: Context, label: string): void {
  const { mint } = COLORS;
  fillBox(context, [22, 582, 152, 44], 18, shade(context, 582, 626, ["#172d43", "#091524"]));
  strokeBox(context, [22, 582, 152, 44], 18, mint, 2);
  context.font = `700 18px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillStyle = "#dffdf6";
  // The label is centred at 130, right of the box's middle at 98, because waiting pawns are drawn
  // around x = 67.
  context.fillText(label, 130, 605);
}

/** Distance from the ladder's centre line to each rail. */
const RAIL = 10;

function paintLadder(context: Context, { from, to }: Link): void {
  const { wood, line } = COLORS;
  const [foot, top] = [squareCentre(from), squareCentre(to)];
  const length = Math.hypot(top.x - foot.x, top.y - foot.y);
  // Unit vector from foot to top. The division needs a link between two different squares.
  const ahead = { x: (top.x - foot.x) / length, y: (top.y - foot.y) / length };
  // Converts a distance along the ladder and one to its side into board coordinates, so rails and
  // rungs can be laid out as if the ladder were upright.
  const point = (along: number, aside: number): Point => ({
    x: foot.x + ahead.x * along - ahead.y * aside,
    y: foot.y + ahead.y * along + ahead.x * aside,
  });
  // The rails stick out 12 units beyond the centres of both squares.
  const [first, last] = [-12, length + 12];
  const rails = [-RAIL, RAIL].map((aside) => [point(first, aside), point(last, aside)]);
  const rungs: Point[][] = [];
  // The ladder from 3 to 22 is about 121 long and gets seven rungs, at 2, 20 and so on up to 110.
  for (let along = 2; along < length; along += 18)
    rungs.push([point(along, -RAIL), point(along, RAIL)]);
  context.save();
  context.lineCap = "round";
  // Limited to the dark outline of the rails; with the shadow still on, the later strokes would
  // cast one too.
  shadowed(context, () => {
    for (const rail of rails) strokeLine(context, rail, line, 9);
  });
  // A wide dark stroke below a narrower light one leaves a dark edge. The rungs come before the
  // coloured rails, which cover their ends.
  for (const rung of rungs) strokeLine(context, rung, line, 7.5);
  for (const rung of rungs) strokeLine(context, rung, wood[2]!, 5);
  for (const rail of rails) {
    strokeLine(context, rail, wood[0]!, 8);
    strokeLine(context, rail, wood[1]!, 6);
    strokeLine(
      context,
      rail.map(({ x, y }) => ({ x: x - 1, y })),
      wood[2]!,
      1.3,
    );
  }
  context.restore();
}

/**
 * Line widths at the two ends. The width falls with the square of the distance from the head: 20
 * there, 16.5 halfway and 6 at the tail.
 */
const BODY = { tail: 6, thick: 20 };

function paintSnake(context: Context, { from, to }: Link, skin: (typeof SKINS)[number]): void {
  // Index 0 is the head, because a snake's link starts there.
  const path = linkPath(from, to, "snake", 60);
  const last = path.length - 1;
  /** The body gets thinner towards the tail. */
  const widthAt = (index: number) => BODY.thick - (BODY.thick - BODY.tail) * (index / last) ** 2;
  // A canvas stroke has one width, so the tapering body is made of short pieces whose round caps
  // hide the joints. It runs from tail to head, so wider pieces lie on top.
  const strokeBody = (color: string, change: number, shift = 0) => {
    for (let index = last; index > 0; index--) {
      const piece = [path[index]!, path[index - 1]!].map(({ x, y }) => ({
        x: x + shift,
        y: y + shift,
      }));
      strokeLine(context, piece, color, Math.max(1, widthAt(index) + change));
    }
  };
  context.save();
  context.lineCap = "round";
  // Neighbouring pieces overlap and their transparent strokes add up, so the shadow gets darker
  // than this low opacity suggests.
  strokeBody("rgb(0 0 0 / .08)", 2, 3);
  strokeBody(skin.deep, 3);
  strokeBody(skin.body, 0);
  // Ten spots, at indexes 6 to 51 of 60, which keeps the head and the tip of the tail free.
  for (let index = 6; index < last - 4; index += 5) {
    disc(context, path[index]!, 0.24 * widthAt(index), skin.light);
  }
  paintHead(context, path, skin);
  context.restore();
}

function paintHead(context: Context, path: readonly Point[], skin: (typeof SKINS)[number]): void {
  // The fifth point serves as the neck, so the path needs at least five points.
  const [head, neck] = [path[0]!, path[4]!];
  context.save();
  context.translate(head.x, head.y);
  // From here on the x axis points from the neck out through the mouth, and the shapes below use
  // that frame.
  context.rotate(Math.atan2(head.y - neck.y, head.x - neck.x));
  context.scale(1.25, 1.25);
  const tongue = [
    [12, 0, 20, 0],
    [20, 0, 24, -4],
    [20, 0, 24, 4],
  ] as const;
  for (const [x1, y1, x2, y2] of tongue) {
    strokeLine(
      context,
      [
        { x: x1, y: y1 },
        { x: x2, y: y2 },
      ],
      "#ff87a2",
      2,
    );
  }
  // Painted after the tongue so that it covers its root; the body colour on top leaves a rim of 2.
  ellipse(context, 1, 0, 16, 12.5, skin.deep);
  ellipse(context, 1, 0, 14, 10.5, skin.body);
  ellipse(context, -2, -3, 7, 3, skin.light);
  for (const side of [-5.5, 5.5]) {
    disc(context, { x: 6, y: side }, 4, "#fff");
    // The pupils sit 1.2 further forward than the whites, so the snake looks ahead.
    disc(context, { x: 7.2, y: side }, 2, "#0b1020");
  }
  context.restore();
}

function write(context: Context, text: string, { x, y }: Point, color: string): void {
  context.lineWidth = 5;
  context.strokeStyle = "#0d1428";
  // The outline goes first, so the fill covers the half of it that reaches into the glyphs.
  context.strokeText(text, x, y);
  context.fillStyle = color;
  context.fillText(text, x, y);
}

function shadowed(context: Context, draw: () => void): void {
  // Restoring afterwards ends the shadow, and also drops other context settings that `draw`
  // changes.
  context.save();
  context.shadowColor = "rgb(0 0 0 / .5)";
  context.shadowBlur = 6;
  context.shadowOffsetY = 4;
  draw();
  context.restore();
}

function strokeLine(
  context: Context,
  points: readonly Point[],
  color: string,
  width: number,
): void {
  context.beginPath();
  // On an empty path the first `lineTo` merely sets the starting point, so no `moveTo` is needed.
  for (const { x, y } of points) context.lineTo(x, y);
  context.strokeStyle = color;
  context.lineWidth = width;
  context.stroke();
}

export function disc(context: Context, { x, y }: Point, radius: number, fill: Fill): void {
  ellipse(context, x, y, radius, radius, fill);
}

function ellipse(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  fill: Fill,
) {
  context.beginPath();
  context.ellipse(x, y, width, height, 0, 0, 2 * Math.PI);
  context.fillStyle = fill;
  context.fill();
}

type Box = readonly [x: number, y: number, width: number, height: number];

function fillBox(context: Context, box: Box, radius: number, fill: Fill): void {
  context.beginPath();
  context.roundRect(...box, radius);
  context.fillStyle = fill;
  context.fill();
}

function strokeBox(context: Context, box: Box, radius: number, color: string, width: number): void {
  context.beginPath();
  context.roundRect(...box, radius);
  context.strokeStyle = color;
  context.lineWidth = width;
  context.stroke();
}

function shade(
  context: Context,
  top: number,
  bottom: number,
  tones: readonly string[],
): CanvasGradient {
  // Spreads the tones evenly: three of them stop at 0, 0.5 and 1. At least two are needed, as a
  // single one would give 0 / 0.
  const gradient = context.createLinearGradient(0, top, 0, bottom);
  for (const [index, tone] of tones.entries())
    gradient.addColorStop(index / (tones.length - 1), tone);
  return gradient;
}
