/*
 * Paints the board, the number badges and a fallback pawn on 2D canvas contexts. paintBoard works
 * from back to front: the plate, then for each corner its yard, its quarter of the track and its
 * lane, and at last the centre. Squares come from the same pieceSpot that places the pawns, so the
 * picture and the pawns agree. The small helpers take centre coordinates, and depth is suggested
 * by stacking shifted copies of a shape.
 */
import { GAME_COLORS, GAME_FONT_FAMILY, SEAT_PALETTE } from "@/runtime/tokens";
import { HOME, START, TRACK_LENGTH, YARD as YARD_POSITION } from "../board";
import { START_ARROW } from "../startArrow";
import { BOARD_SIZE, CELL_SIZE, type Point, pieceSpot, yardCentre } from "./layout";

type Context = CanvasRenderingContext2D;
type SeatColors = (typeof SEAT_PALETTE)[number];

const CORNERS = [0, 1, 2, 3];
const HALF = BOARD_SIZE / 2;
/**
 * Leaves a gap of 4 between neighbouring tiles, as cells are 52 wide.
 */
const TILE = { size: CELL_SIZE - 4, radius: 9 };
/**
 * Sizes of a yard's square and of the light area inside it, and the radius of a pad. The board's
 * own YARD, a position, is imported as YARD_POSITION.
 */
const YARD = { size: 196, well: 150, pad: 25 };
/** Moves the pads down, under the pawns' feet. */
const PAD_DROP = 10;
const PLATE = { edge: "#0e1424", top: "#28335c", bottom: "#161d3a", rim: "rgb(215 185 120 / .45)" };
const IVORY = { color: "#f1e6cf", soft: "#fffaf0", dark: "#a8977a" };
/** Colours of an unused corner. */
const EMPTY: SeatColors = { color: "#38446f", soft: "#55639a", dark: "#1b2344" } as never;

/** Paints the board without pawns. `seatAt` lists the seat in each corner, or null. */
export function paintBoard(context: Context, seatAt: readonly (number | null)[]): void {
  paintPlate(context);
  const colorsAt = CORNERS.map((corner) => {
    const seat = seatAt[corner];
    // Tests the type because seat 0 is falsy but valid.
    return typeof seat === "number" ? SEAT_PALETTE[seat]! : null;
  });
  for (const corner of CORNERS) {
    const colors = colorsAt[corner] ?? null;
    paintYard(context, corner, colors);
    // Positions count from the corner's own start, so a quarter of the track for each corner
    // covers it without painting a square twice. The piece number matters to pieceSpot only in a
    // yard, hence the 0.
    for (let position = START; position < TRACK_LENGTH / CORNERS.length; position++) {
      // In an unused corner the start square stays ivory like the rest of the track.
      const isStart = position === START && colors;
      paintTile(context, pieceSpot(corner, position, 0), isStart ? colors : IVORY);
    }
    for (let position = TRACK_LENGTH; position <= HOME; position++) {
      paintTile(context, pieceSpot(corner, position, 0), colors ?? EMPTY);
    }
    // An unused corner has no home or start to point out.
    if (!colors) continue;
    paintStar(context, pieceSpot(corner, HOME, 0));
    paintArrow(context, pieceSpot(corner, START, 0), corner);
  }
  paintCentre(context, colorsAt);
}

function paintPlate(context: Context): void {
  // The next box is 8 smaller, so 4 units of this colour remain visible as an edge.
  fillBox(context, HALF, HALF, BOARD_SIZE, 30, PLATE.edge);
  const night = context.createLinearGradient(0, 0, BOARD_SIZE * 0.5, BOARD_SIZE);
  night.addColorStop(0, PLATE.top);
  night.addColorStop(1, PLATE.bottom);
  fillBox(context, HALF, HALF, BOARD_SIZE - 8, 27, night);
  context.strokeStyle = PLATE.rim;
  context.lineWidth = 2;
  // Only sets the path; the stroke below draws it as a thin rim 9 units inside the plate.
  box(context, HALF, HALF, BOARD_SIZE - 18, 23);
  context.stroke();
}

/**
 * Paints shadow, side and face, each higher than the last, so the yard looks raised; the well is
 * then set into it. The first yard is centred on 128 and its face spans 30 to 226, clear of the
 * track tiles that begin at 234.
 */
function paintYard(context: Context, corner: number, colors: SeatColors | null): void {
  const { color, soft, dark } = colors ?? EMPTY;
  const { x, y } = yardCentre(corner);
  fillBox(context, x, y + 5, YARD.size, 26, "rgb(0 0 0 / .3)");
  fillBox(context, x, y + 3, YARD.size, 26, dark);
  fillBox(context, x, y, YARD.size, 26, shade(context, y, YARD.size, soft, color));
  fillBox(context, x, y + 1, YARD.well + 4, 25, dark);
  fillBox(context, x, y + 2, YARD.well, 23, colors ? IVORY.color : "#232c52");
  if (!colors) return;
  for (const piece of [0, 1, 2, 3]) {
    const { x, y } = pieceSpot(corner, YARD_POSITION, piece);
    const pad = { x, y: y + PAD_DROP };
    oval(context, pad, YARD.pad, dark);
    oval(context, { x: pad.x, y: pad.y + 1.5 }, YARD.pad - 2.5, soft);
  }
}

/**
 * Takes the three tones as plain strings, so ivory fits as well as a seat's colours.
 */
function paintTile(
  context: Context,
  { x, y }: Point,
  colors: { [Tone in keyof SeatColors]: string },
) {
  const { size, radius } = TILE;
  fillBox(context, x, y + 3, size, radius, "rgb(0 0 0 / .35)");
  fillBox(context, x, y + 1.5, size, radius, colors.dark);
  const tones = colors === IVORY ? [IVORY.soft, IVORY.color] : [colors.soft, colors.color];
  fillBox(context, x, y - 0.5, size - 1, radius, shade(context, y, size, tones[0]!, tones[1]!));
}

/** Marks the home square at the end of a lane. */
function paintStar(context: Context, { x, y }: Point): void {
  context.beginPath();
  // Ten points 36° apart, starting at the top, alternate between the tips at 16 and the notches at
  // 7.5. The first lineTo on an empty path acts as a moveTo.
  for (let point = 0; point < 10; point++) {
    const angle = (point * Math.PI) / 5 - Math.PI / 2;
    const reach = point % 2 === 0 ? 16 : 7.5;
    context.lineTo(x + reach * Math.cos(angle), y + reach * Math.sin(angle));
  }
  context.closePath();
  context.fillStyle = "#ffe9b0";
  context.fill();
}

/** Marks the start square and points in the direction of play. */
function paintArrow(context: Context, { x, y }: Point, corner: number): void {
  context.save();
  context.translate(x, y);
  // Positive angles turn clockwise on a canvas, in the same sense in which the layout turns the
  // quarters.
  context.rotate((corner * Math.PI) / 2);
  context.beginPath();
  for (const [dx, dy] of START_ARROW) {
    context.lineTo(dx, dy);
  }
  context.closePath();
  context.lineJoin = "round";
  context.lineWidth = 4;
  context.strokeStyle = context.fillStyle = "#fff8e6";
  // The outline has the fill's colour, so it thickens the arrow and rounds its tips.
  context.stroke();
  context.fill();
  context.restore();
}

/**
 * Divides the centre tile into four triangles, one facing each corner's lane. For the first corner
 * the points are (310, 310), (286, 286) and (286, 334), which is the left side.
 */
function paintCentre(context: Context, colorsAt: readonly (SeatColors | null)[]): void {
  const reach = TILE.size / 2;
  // Painted before the clip, which would cut off the part below the tile.
  fillBox(context, HALF, HALF + 3, TILE.size, TILE.radius, "rgb(0 0 0 / .35)");
  context.save();
  box(context, HALF, HALF, TILE.size, TILE.radius);
  // Rounds the outer corners of the triangles; the last restore lifts the clip again.
  context.clip();
  for (const corner of CORNERS) {
    inCorner(context, corner, () => {
      context.beginPath();
      context.moveTo(HALF, HALF);
      context.lineTo(HALF - reach, HALF - reach);
      context.lineTo(HALF - reach, HALF + reach);
      context.closePath();
      context.fillStyle = (colorsAt[corner] ?? EMPTY).color;
      context.fill();
      context.lineWidth = 1.5;
      context.strokeStyle = "rgb(255 248 230 / .55)";
      context.stroke();
    });
  }
  context.restore();
}

/** Runs `draw`, which paints the first corner, rotated to another corner. */
function inCorner(context: Context, corner: number, draw: () => void): void {
  context.save();
  // Moves the origin to the board's centre for the rotation and back, so `draw` can use ordinary
  // board coordinates.
  context.translate(HALF, HALF);
  context.rotate((corner * Math.PI) / 2);
  context.translate(-HALF, -HALF);
  draw();
  context.restore();
}

/**
 * Sets the path of a rounded square centred on the point, replacing the current path, and paints
 * nothing.
 */
function box(context: Context, x: number, y: number, size: number, radius: number): void {
  context.beginPath();
  context.roundRect(x - size / 2, y - size / 2, size, size, radius);
}

type Fill = string | CanvasGradient;

function fillBox(context: Context, x: number, y: number, size: number, radius: number, fill: Fill) {
  box(context, x, y, size, radius);
  context.fillStyle = fill;
  context.fill();
}

function disc(context: Context, { x, y }: Point, radius: number, fill: Fill): void {
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fillStyle = fill;
  context.fill();
}

/**
 * Flattened to 62% of its width, so that it looks like a disc lying on the board.
 */
function oval(context: Context, { x, y }: Point, radius: number, fill: Fill): void {
  context.beginPath();
  context.ellipse(x, y, radius, 0.62 * radius, 0, 0, 2 * Math.PI);
  context.fillStyle = fill;
  context.fill();
}

/**
 * Reaches the bottom tone at 55% of the height and keeps it from there on. `y` is the centre of
 * the shape, as in fillBox.
 */
function shade(context: Context, y: number, size: number, top: string, bottom: string) {
  const gradient = context.createLinearGradient(0, y - size / 2, 0, y + size / 2);
  gradient.addColorStop(0, top);
  gradient.addColorStop(0.55, bottom);
  return gradient;
}

/** Paints a movable pawn's number, as on its button in the dock, on a canvas of 28 × 28. */
export function paintBadge(context: Context, label: string): void {
  // The second disc leaves a light ring 2 units wide.
  disc(context, { x: 14, y: 14 }, 13, GAME_COLORS.textHi);
  disc(context, { x: 14, y: 14 }, 11, GAME_COLORS.surface);
  context.font = `700 18px ${GAME_FONT_FAMILY}`;
  context.fillStyle = GAME_COLORS.textHi;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillText(label, 14, 15);
}

/** Fallback if the pawn's image fails to load; 62 × 62. */
export function paintPawn(context: Context, { color, soft, dark }: SeatColors): void {
  context.beginPath();
  context.moveTo(25, 24);
  context.quadraticCurveTo(24, 40, 14, 50);
  context.quadraticCurveTo(31, 62, 48, 50);
  context.quadraticCurveTo(38, 40, 37, 24);
  context.closePath();
  // Starts at the arc's first point, 31 + 12 = 43; otherwise a line would join the body to the
  // head.
  context.moveTo(43, 16);
  context.arc(31, 16, 12, 0, 2 * Math.PI);
  const body = context.createLinearGradient(14, 4, 44, 56);
  body.addColorStop(0, soft);
  body.addColorStop(0.5, color);
  body.addColorStop(1, dark);
  context.lineWidth = 3;
  context.strokeStyle = dark;
  context.stroke();
  context.fillStyle = body;
  context.fill();
}
