/*
 * Paints one board space onto a 2D canvas whose origin is the top left corner of that space. The
 * layout gives the boxes, the board gives kind and price, and the look gives what changes during
 * play. The layers go from the ground up: colour, veil, owner's mark, band with buildings, border,
 * then name or sign, and the value last. The painters share one context and leave fonts, colours
 * and line styles changed, so a painter has to set what it needs. Transparency goes back to 1
 * after use.
 */
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, GAME_FONT_FAMILY, SEAT_PALETTE } from "@/runtime/tokens";
import { boardSpaces, HOTEL_LEVEL, type SpaceKind } from "../board";
import { spaceColor } from "./colors";
import { type Box, partsOf, spaceRect } from "./layout";
import { traceSeatMark } from "./seatMark";

type Context = CanvasRenderingContext2D;

/** Everything that a space shows, except for tokens. */
export interface SpaceLook {
  position: number;
  /**
   * A seat counted from 0, because it indexes the palette and the marks. Seat 0 is an owner too,
   * so test against null and not for truthiness.
   */
  owner: number | null;
  isMortgaged: boolean;
  /**
   * 0 draws nothing, `HOTEL_LEVEL` draws one large house, and another number draws that many small
   * ones.
   */
  buildings: number;
  /** The price, the rent, or a word that explains why there is no rent. Can be empty. */
  value: string;
  /** Empty on small boards. */
  name: string;
}

const { tileIvory, boardLight, textHi, frameOuter, frameShadow } = GAME_COLORS;
const GAP = 1.5;
const CORNER = 7;
/**
 * `room` is the height that a value takes from the name or sign above it. `fromBottom` is measured
 * to the middle of the text.
 */
const VALUE = { size: 25, small: 17, fromBottom: 15, room: 29 };
const NAME = { size: 13.5, line: 15 };

/** Icons for spaces other than streets, as paths in a box of 24 × 24. */
const SIGNS: Partial<Record<SpaceKind, string>> = {
  go: "M20 12H5M11 5l-7 7 7 7",
  station:
    "M7 3.5h10a2 2 0 0 1 2 2V15a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V5.5a2 2 0 0 1 2-2zM5 11h14M8.5 14h.01M15.5 14h.01M8 17l-2 3.5M16 17l2 3.5",
  utility: "M13 2.5 5.5 13.5H12L11 21.5 18.5 10.5H12z",
  news: "M4 5h13v14H6a2 2 0 0 1-2-2zM17 9h3v8a2 2 0 0 1-2 2M7.5 9h6M7.5 12.5h6M7.5 15.5h4",
  fund: "M4 11h16v9H4zM3 7h18v4H3zM12 7v13M12 7C9 2 5 4 7.500 7M12 7c3-5 7-3 4.500 0",
  tax: "M6 3h12v18l-3-2-3 2-3-2-3 2zM9 14l6-6M9.300 8.500h.01M14.700 13.500h.01",
  detention: "M4 4h16v16H4zM8 4v16M12 4v16M16 4v16",
  goToDetention: "M3 12h9M9 8l4 4-4 4M16 4v16M20 4v16M13 4h8M13 20h8",
  park: "M12 21v-7M12 14c-5 0-7-3-5.500-6C6.500 4 9.500 3 12 3s5.500 1 5.500 5c1.500 3-.5 6-5.500 6zM7 21h10",
};

const PADLOCK = "M5.500 11h13v9.500h-13zM8.500 11V8a3.500 3.500 0 0 1 7 0v3";
/** Owners also differ by this shape, which fills the space behind its name or sign. */
const OWNER_MARK = { radius: 21, alpha: 0.3 };

export function paintSpace(context: Context, look: SpaceLook): void {
  const { position, owner, isMortgaged, buildings, value, name } = look;
  const { w, h } = spaceRect(position);
  const { band, body } = partsOf(position);
  const { kind, price } = boardSpaces[position]!;
  const seat = owner === null ? null : SEAT_PALETTE[owner]!;

  // The clip rounds the corners of the plain rectangles painted below. It ends with `restore`, so
  // it doesn't cut the border.
  context.save();
  context.beginPath();
  context.roundRect(GAP, GAP, w - 2 * GAP, h - 2 * GAP, CORNER);
  context.clip();
  context.fillStyle = seat
    ? shade(context, body.y, body.y + body.h, seat.color, seat.dark)
    : shade(context, body.y, body.y + body.h, "#fbf7ee", price ? tileIvory : boardLight);
  context.fillRect(0, 0, w, h);
  // The veil covers just the body and comes before the mark and the band, so both keep their full
  // brightness on a mortgaged space.
  if (isMortgaged) paintVeil(context, body);
  if (owner !== null) paintOwnerMark(context, body, owner);
  if (band) paintBand(context, band, spaceColor(position), buildings);
  context.restore();

  // The painters may have begun paths of their own, and `restore` doesn't bring back a path, so
  // the outline is traced again.
  context.beginPath();
  context.roundRect(GAP, GAP, w - 2 * GAP, h - 2 * GAP, CORNER);
  outline(context, seat ? seat.soft : "rgb(38 43 53 / 0.35)", seat ? 2 : 1);

  const ink = seat ? textHi : frameOuter;
  const middle = body.x + body.w / 2;
  // With a value, a body 100 high leaves 71, and the name is centred at 35.5 instead of 50.
  const free = { ...body, h: body.h - (value ? VALUE.room : 0) };
  const sign = isMortgaged ? PADLOCK : SIGNS[kind === "levy" ? "tax" : kind];
  context.textAlign = "center";
  context.textBaseline = "middle";
  // A name takes precedence over a sign, even over the padlock. Without a name, the sign measures
  // 25 beside a band, 46 at positions 0, 10, 20 and 30, and 32 elsewhere.
  if (name) paintName(context, name, free, ink);
  else if (sign) paintSign(context, sign, free, band ? 25 : position % 10 ? 32 : 46, ink);
  if (!value) return;
  fitText(context, value, 700, name ? VALUE.small : VALUE.size, body.w - 6);
  write(context, value, middle, body.y + body.h - VALUE.fromBottom, ink);
}

/** Light text has a dark outline, so that it can be read on every owner's colour. */
function write(context: Context, text: string, x: number, y: number, ink: string): void {
  if (ink === textHi) {
    context.lineJoin = "round";
    context.globalAlpha = 0.55;
    context.strokeStyle = frameShadow;
    context.lineWidth = 4;
    context.strokeText(text, x, y);
    context.globalAlpha = 1;
  }
  context.fillStyle = ink;
  context.fillText(text, x, y);
}

function paintBand(context: Context, band: Box, color: string, buildings: number): void {
  context.fillStyle = color;
  context.fillRect(band.x, band.y, band.w, band.h);
  context.strokeStyle = "rgb(2 3 7 / 0.4)";
  context.lineWidth = 2;
  // The line is 2 wide and its path lies 1 outside the band, so it surrounds the colour without
  // covering it.
  context.strokeRect(band.x - 1, band.y - 1, band.w + 2, band.h + 2);
  if (buildings === 0) return;
  const middle = { x: band.x + band.w / 2, y: band.y + band.h / 2 };
  if (buildings === HOTEL_LEVEL) {
    paintHouse(context, middle.x, middle.y, 26, "#f0384f");
    return;
  }
  const isWide = band.w > band.h;
  for (let house = 0; house < buildings; house++) {
    // Centres the row on the band: three houses stand at -17.5, 0 and 17.5, two at -8.75 and 8.75.
    // Houses 16 wide leave gaps of 1.5.
    const away = (house - (buildings - 1) / 2) * 17.5;
    const [x, y] = isWide ? [middle.x + away, middle.y] : [middle.x, middle.y + away];
    paintHouse(context, x, y, 16, "#17a86b");
  }
}

/** `x` and `y` are the centre of the house. */
function paintHouse(context: Context, x: number, y: number, width: number, color: string): void {
  const half = width / 2;
  // A width of 16 gives 8, and the hotel's 26 would give 13 but is limited to 9, so the hotel is
  // wider but hardly taller.
  const tall = Math.min(half, 9);
  context.beginPath();
  context.moveTo(x, y - tall);
  context.lineTo(x + half, y - tall * 0.1);
  context.lineTo(x + half - 2, y - tall * 0.1);
  context.lineTo(x + half - 2, y + tall);
  context.lineTo(x - half + 2, y + tall);
  context.lineTo(x - half + 2, y - tall * 0.1);
  context.lineTo(x - half, y - tall * 0.1);
  context.closePath();
  context.lineJoin = "round";
  outline(context, "#ffffff", 4);
  context.fillStyle = color;
  context.fill();
}

function paintVeil(context: Context, { x, y, w, h }: Box): void {
  context.fillStyle = "rgb(13 21 34 / 0.62)";
  context.fillRect(x, y, w, h);
}

function paintOwnerMark(context: Context, { x, y, w, h }: Box, owner: number): void {
  traceSeatMark(context, x + w / 2, y + h / 2, owner, OWNER_MARK.radius);
  context.globalAlpha = OWNER_MARK.alpha;
  context.fillStyle = textHi;
  context.fill();
  context.globalAlpha = 1;
}

function paintSign(context: Context, sign: string, room: Box, size: number, ink: string): void {
  context.save();
  context.translate(room.x + (room.w - size) / 2, room.y + (room.h - size) / 2);
  // The line width is scaled too: 2.2 becomes about 4.2 on a sign of 46.
  context.scale(size / 24, size / 24);
  context.strokeStyle = ink;
  context.lineWidth = 2.2;
  context.lineCap = "round";
  context.lineJoin = "round";
  context.stroke(new Path2D(sign));
  context.restore();
}

/** Uses two lines at most, and reduces the font size until each fits. */
function paintName(context: Context, name: string, room: Box, ink: string): void {
  const words = name.split(" ");
  context.font = `500 ${NAME.size}px ${GAME_FONT_FAMILY}`;
  const fits = context.measureText(name).width <= room.w - 8;
  // An odd word goes to the first line, so three words become two and one.
  const half = Math.ceil(words.length / 2);
  const lines =
    fits || words.length === 1
      ? [name]
      : [words.slice(0, half), words.slice(half)].map((part) => part.join(" "));
  for (const [index, line] of lines.entries()) {
    fitText(context, line, 500, NAME.size, room.w - 8);
    // One line sits 2 below the middle. Two lines sit at -5.5 and 9.5, which is 15 apart.
    const y = room.y + room.h / 2 + (index - (lines.length - 1) / 2) * NAME.line + 2;
    write(context, line, room.x + room.w / 2, y, ink);
  }
}

function fitText(
  context: Context,
  text: string,
  weight: number,
  size: number,
  width: number,
): void {
  context.font = `${weight} ${size}px ${GAME_FONT_FAMILY}`;
  const wide = context.measureText(text).width;
  // Width grows in proportion to the font size, so one step is enough: text 100 wide at size 25
  // gets size 20 for a width of 80. The font stays set for the caller's next `write`.
  if (wide > width) context.font = `${weight} ${(size * width) / wide}px ${GAME_FONT_FAMILY}`;
}
