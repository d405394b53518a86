/*
 * Paints the tray, the dice and the hold frame with the Canvas 2D API. Each picture is built in
 * layers from the bottom up, so the order of the calls decides what covers what. Sizes come from
 * the layout, which keeps the pictures in line with the touch targets. The painters expect a
 * context whose origin is the top left corner of the picture, and `paintDie` leaves that origin
 * moved.
 */
import { PIP_LAYOUT } from "@/runtime/scene/dice/pips";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { DIE_SIZE, slotOf, TRAY } from "./layout";

type Context = CanvasRenderingContext2D;

const PIP = { spacing: 20, radius: 6 };
/** Includes the room for the die's shadow. */
export const DIE_TEXTURE = DIE_SIZE + 14;

export function paintTray(context: Context): void {
  const { width, height } = TRAY;
  // Only sets the path; the caller then fills, strokes or clips it. An inset of 8 leaves 484 × 130
  // of the 500 × 146 tray.
  const box = (inset: number, radius: number) => {
    context.beginPath();
    context.roundRect(inset, inset, width - 2 * inset, height - 2 * inset, radius);
  };
  // Spreads the colours evenly along the diagonal: three of them sit at 0, 0.5 and 1. It needs at
  // least two, since it divides by their number less one.
  const across = (...colors: string[]) => {
    const shade = context.createLinearGradient(0, 0, width, height);
    for (const [stop, color] of colors.entries()) {
      shade.addColorStop(stop / (colors.length - 1), color);
    }
    return shade;
  };
  box(0, 24);
  context.fillStyle = across("#9a6338", "#5d3519", "#2f180b");
  context.fill();
  box(8, 17);
  context.fillStyle = across("#34479f", SEAT_PALETTE[1].dark, "#141f4f");
  context.fill();

  // The clip keeps the weave, the light and the shadow on the felt. Restoring ends both the clip
  // and the shadow settings before the brass line is drawn.
  context.save();
  box(8, 17);
  context.clip();
  context.fillStyle = "rgb(246 248 255 / .05)";
  for (let x = 16; x < width; x += 12) {
    for (let y = 16; y < height; y += 12) context.fillRect(x, y, 1.2, 1.2);
  }
  const light = context.createRadialGradient(110, 10, 10, 110, 10, 420);
  light.addColorStop(0, "rgb(255 214 140 / .24)");
  light.addColorStop(0.5, "rgb(255 200 120 / 0)");
  light.addColorStop(1, "rgb(3 5 16 / .35)");
  context.fillStyle = light;
  context.fillRect(0, 0, width, height);
  // The inner shadow of the rim.
  context.shadowColor = "rgb(2 4 12 / .8)";
  // The stroke covers insets 5.5 to 8.5 and the clip starts at 8, so little more than its shadow
  // falls on the felt.
  context.shadowBlur = 12;
  context.shadowOffsetX = 3;
  context.shadowOffsetY = 5;
  box(7, 18);
  context.lineWidth = 3;
  context.strokeStyle = "#1c0f07";
  context.stroke();
  context.restore();
  box(9, 16);
  context.lineWidth = 1.5;
  // The appended 99 is the alpha in hex, 153 / 255 = 0.6, so the brass colour must have six hex
  // digits.
  context.strokeStyle = `${GAME_COLORS.brass}99`;
  context.stroke();
}

/** Face 0 is a die that hasn't been rolled. */
export function paintDie(context: Context, face: number): void {
  const { frameShadow, tileEdge, textHi } = GAME_COLORS;
  const half = DIE_SIZE / 2;
  // From here on, coordinates count from the centre of the die.
  context.translate(DIE_TEXTURE / 2, DIE_TEXTURE / 2);
  const block = (x: number, y: number, width: number, height: number, radius: number) => {
    context.beginPath();
    context.roundRect(x, y, width, height, radius);
  };
  // Only the bottom block casts a shadow; without the restore, the body and pips would cast one
  // too.
  context.save();
  context.shadowColor = "rgb(2 4 12 / .65)";
  context.shadowBlur = 7;
  context.shadowOffsetY = 4;
  block(-half, -half, DIE_SIZE, DIE_SIZE, 16);
  context.fillStyle = tileEdge;
  context.fill();
  context.restore();
  const body = context.createLinearGradient(-half, -half, half, half);
  for (const [stop, color] of ["#fffdf6", "#efe8d8", "#d8cdb6"].entries()) {
    body.addColorStop(stop / 2, color);
  }
  // The body is 6 shorter than the block below it, which leaves an edge visible at the bottom. Its
  // centre therefore lies 3 higher, and the ring and the pips are shifted by -3 to match.
  block(-half + 1, -half, DIE_SIZE - 2, DIE_SIZE - 6, 15);
  context.fillStyle = body;
  context.fill();
  block(-half + 5, -half + 4, DIE_SIZE - 10, 22, 11);
  context.fillStyle = textHi;
  context.globalAlpha = 0.5;
  context.fill();
  // Without this reset, the pips would be half transparent.
  context.globalAlpha = 1;

  if (face === 0) {
    context.beginPath();
    context.arc(0, -3, 9, 0, 2 * Math.PI);
    context.lineWidth = 3;
    context.strokeStyle = tileEdge;
    context.stroke();
    return;
  }
  for (const [column, row] of PIP_LAYOUT[face]!) {
    const [x, y] = [PIP.spacing * column, PIP.spacing * row - 3];
    context.beginPath();
    context.arc(x, y, PIP.radius, 0, 2 * Math.PI);
    const hollow = context.createRadialGradient(x + 1.5, y + 2, 0.5, x, y, PIP.radius);
    hollow.addColorStop(0, "#3a4152");
    hollow.addColorStop(1, frameShadow);
    context.fillStyle = hollow;
    context.fill();
  }
}

/** The frame around a held die. */
export function paintHold(context: Context): void {
  const { width, height } = slotOf(0);
  context.strokeStyle = GAME_COLORS.boardHighlight;
  context.lineWidth = 4;
  context.lineCap = "round";
  context.lineJoin = "round";
  context.beginPath();
  // The frame spans 5 to 89 in the slot and so encloses the die, which spans 8 to 84. The tick is
  // drawn below it.
  context.roundRect(2.5, 5, width - 5, 84, 19);
  context.stroke();
  context.beginPath();
  context.moveTo(width / 2 - 9, height - 13);
  context.lineTo(width / 2 - 2, height - 7);
  context.lineTo(width / 2 + 10, height - 19);
  context.stroke();
}
