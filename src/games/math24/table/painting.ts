/*
 * Paints the board, the cards and the badge on a canvas, with the measurements taken from the
 * layout. `paintArena` works in board units and covers the whole background, from the back to the
 * front. Cards and badges are painted at the origin of their own canvas. Most shapes go through
 * `box`, which only sets the path, so the fill or outline after it applies to that path.
 */
import { fillCircle, outline, shade } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS } from "@/runtime/tokens";
import { ARENA, CARD, PLATE, slotRect } from "./layout";

type Context = CanvasRenderingContext2D;

const { brass, boardHighlight } = GAME_COLORS;
const DOTS_APART = 18;
/** Space around a card for its shadow. */
const MARGIN = 12;
/**
 * The margin counts on both sides, which makes 202 by 130. `paintCard` shifts its origin by the
 * same margin.
 */
export const CARD_TEXTURE = {
  width: CARD.width + 2 * MARGIN,
  height: CARD.height + 2 * MARGIN,
};
/** Position of the selection number, relative to the card's centre. */
export const BADGE = { x: 70, y: -35, radius: 13 };

export function paintArena(context: Context): void {
  const { width, height } = ARENA;
  context.fillStyle = shade(context, 0, height, "#22346f", "#111c42", "#0b1228");
  context.fillRect(0, 0, width, height);
  // The dots start one step inside the edge, so the columns run from 18 to 504 on a board 520
  // wide.
  for (let x = DOTS_APART; x < width; x += DOTS_APART) {
    for (let y = DOTS_APART; y < height; y += DOTS_APART) {
      fillCircle(context, x, y, 1, "rgb(246 248 255 / .07)");
    }
  }
  // The centre lies above the top edge, so only the lower part of the glow falls on the board.
  const lamp = context.createRadialGradient(150, -30, 20, 150, -30, 460);
  lamp.addColorStop(0, "rgb(255 227 173 / .3)");
  lamp.addColorStop(1, "rgb(255 227 173 / 0)");
  context.fillStyle = lamp;
  context.fillRect(0, 0, width, height);
  box(context, 8, 8, width - 16, height - 16, 26);
  // Adds two hex digits for the opacity, 4d being about 30%. This needs `brass` in the form
  // #rrggbb.
  outline(context, `${brass}4d`, 1.5);

  for (const side of [-1, 1]) {
    // Measured from the centre of the plate: 174 to 68 on the left, 346 to 452 on the right. The
    // plate ends at 195 and 325, which leaves a gap of 21 on each side.
    const [near, far] = [86, 192].map((distance) => PLATE.x + side * distance) as [number, number];
    const line = context.createLinearGradient(near, 0, far, 0);
    line.addColorStop(0, brass);
    line.addColorStop(1, `${brass}00`);
    context.beginPath();
    context.moveTo(near, PLATE.y);
    context.lineTo(far, PLATE.y);
    outline(context, line, 2);
    fillCircle(context, near, PLATE.y, 4, brass);
  }
  paintPlate(context);
  for (const id of [0, 1, 2, 3]) paintBed(context, slotRect(id));
}

function paintPlate(context: Context): void {
  const { x, y, width, height } = PLATE;
  // `PLATE` gives the centre, so half the size is subtracted: the corner is at 195, 25. Cards, in
  // contrast, are placed by their top left corner.
  const [left, top] = [x - width / 2, y - height / 2];
  // A dark copy, 5 units lower, must come first so that the plate covers all but its lower rim.
  box(context, left, top + 5, width, height, 22);
  context.fillStyle = "rgb(4 7 20 / .55)";
  context.fill();
  box(context, left, top, width, height, 22);
  context.fillStyle = shade(context, top, top + height, "#27314f", "#121a33");
  context.fill();
  outline(context, shade(context, top, top + height, "#ffe9b0", brass, "#8d6a30"), 3);
}

/** Paints the empty place that remains after a card was combined. */
function paintBed(context: Context, { x, y, width, height }: ReturnType<typeof slotRect>): void {
  // Two units smaller on each side, so a card in this place covers the bed.
  box(context, x + 2, y + 2, width - 4, height - 4, 20);
  context.fillStyle = shade(context, y, y + height, "rgb(4 7 20 / .5)", "rgb(4 7 20 / .25)");
  context.fill();
  outline(context, "rgb(184 203 231 / .16)", 1.5);
}

/** `isLit` paints the brass version for selected cards. */
export function paintCard(context: Context, isLit: boolean): void {
  const { width, height } = CARD;
  const edge = isLit ? "#8d5f1e" : "#a07c52";
  const tones = isLit ? ["#ffe9b0", "#f0c163", "#d99f3f"] : ["#fffaf0", "#f6ead0", "#e6d3ae"];
  // Comes before `save`, so `restore` doesn't undo it. The context keeps the shifted origin
  // afterwards, and a second card on it would land further off.
  context.translate(MARGIN, MARGIN);
  // Limits the shadow to the edge. Without `restore`, the face and the gloss would cast shadows,
  // too.
  context.save();
  context.shadowColor = "rgb(3 5 16 / .6)";
  context.shadowBlur = 9;
  context.shadowOffsetY = 4;
  box(context, 0, 2, width, height - 2, 20);
  context.fillStyle = edge;
  context.fill();
  context.restore();
  // The face ends at 99 and the edge at 106, so a rim of 7 shows below it.
  box(context, 0, 0, width, height - 7, 19);
  context.fillStyle = shade(context, 0, height, ...tones);
  context.fill();
  outline(context, isLit ? "#fff6dc" : "rgb(255 255 255 / .55)", isLit ? 3 : 1.5);
  box(context, 8, 5, width - 16, 30, 14);
  context.fillStyle = shade(context, 5, 35, "rgb(255 255 255 / .6)", "rgb(255 255 255 / 0)");
  context.fill();
}

/** The background of the selection number or check mark. */
export function paintBadge(context: Context): void {
  const { radius } = BADGE;
  // The extra unit leaves room for the outer half of the outline, which is 2 wide.
  fillCircle(context, radius + 1, radius + 1, radius, "#1d2f63");
  outline(context, boardHighlight, 2);
}

function box(context: Context, ...rect: [number, number, number, number, number]): void {
  // Without a new path, the next fill would paint the earlier shapes again.
  context.beginPath();
  context.roundRect(...rect);
}
