/*
 * Draws the game's pictures on a canvas with plain shapes: the arena with its two stages, the
 * badge, the cover of a hidden throw and the fallback throws. Arena positions come from the layout
 * constants, while the badge, covers and throws are laid out around the middle of their own
 * square. Later shapes cover earlier ones, so the order of the calls matters. Line and dash
 * settings outlast a shape, which is why they are reset or set again between steps.
 */
import { seededRandom } from "@/runtime/bots/budget";
import { fillCircle, outline } from "@/runtime/scene/canvasShapes";
import type { Throw } from "../throws";
import {
  ARENA,
  BADGE_SIZE,
  FLOOR_Y,
  GOLD,
  PIECE_SIZE,
  PIECE_Y,
  RING_RADIUS,
  SEATS,
  STAGE_X,
} from "./layout";

type Context = CanvasRenderingContext2D;

const STARS = 90;

export function paintArena(context: Context): void {
  const { width, height } = ARENA;
  const sky = context.createLinearGradient(0, 0, 0, height);
  sky.addColorStop(0, "#33235f");
  sky.addColorStop(1, "#0d0a18");
  context.fillStyle = sky;
  context.fillRect(0, 0, width, height);
  // A fixed seed paints the same stars on every device.
  const random = seededRandom(0x9e3779b9);
  for (let star = 0; star < STARS; star++) {
    // Keeps stars 12 units from the edges: x runs from 12 to 552 and y from 12 to 388. Position,
    // radius and opacity draw from the same random sequence, so adding or reordering a call
    // changes the whole sky.
    const [x, y] = [12 + random() * (width - 24), 12 + random() * (height - 24)];
    const radius = 0.5 + 1.3 * random();
    fillCircle(context, x, y, radius, `rgb(255 255 255 / ${0.1 + 0.35 * random()})`);
  }
  // Comes after the stars so that the stages cover them.
  for (const seat of [0, 1] as const) paintStage(context, STAGE_X[seat], SEATS[seat]);
}

export function paintBadge(context: Context): void {
  const middle = BADGE_SIZE / 2;
  // Leaves a closed hexagon as the current path, for the fill and outline that follow.
  const trace = (radius: number) => {
    context.beginPath();
    for (let corner = 0; corner < 6; corner++) {
      // The half step puts the corners at 30, 90, 150 degrees and so on, so one points straight up
      // and one straight down.
      const angle = ((corner + 0.5) * Math.PI) / 3;
      // On an empty path the first `lineTo` merely sets the starting point, so no `moveTo` is
      // needed.
      context.lineTo(middle + radius * Math.cos(angle), middle + radius * Math.sin(angle));
    }
    context.closePath();
  };
  trace(36);
  context.fillStyle = "#0d0a18";
  context.fill();
  outline(context, `${GOLD}66`, 1.5);
  trace(30);
  context.fillStyle = "#241b40";
  context.fill();
  outline(context, GOLD, 2);
}

function paintStage(context: Context, x: number, { color, dark }: (typeof SEATS)[number]): void {
  const glow = context.createRadialGradient(x, PIECE_Y, 10, x, PIECE_Y, RING_RADIUS * 1.25);
  // Appends the opacity as two hex digits, which requires seat colours in the six-digit form. The
  // glow fades from `a6`, about 65%, to fully transparent at its rim.
  glow.addColorStop(0, `${color}a6`);
  glow.addColorStop(0.55, `${color}47`);
  glow.addColorStop(1, `${color}00`);
  fillCircle(context, x, PIECE_Y, RING_RADIUS * 1.25, glow);
  // One solid ring with a dashed ring inside it and another outside; the radii are about 122, 100
  // and 134.
  for (const [radius, dash, alpha] of [
    [RING_RADIUS, [], 0.9],
    [0.82 * RING_RADIUS, [4, 12], 0.55],
    [1.1 * RING_RADIUS, [3, 16], 0.5],
  ] as const) {
    context.beginPath();
    context.arc(x, PIECE_Y, radius, 0, 2 * Math.PI);
    context.setLineDash([...dash]);
    context.globalAlpha = alpha;
    context.strokeStyle = color;
    context.lineWidth = 2;
    context.stroke();
  }
  // Without this reset, later outlines would be dashed and the floor would be half transparent.
  context.setLineDash([]);
  context.globalAlpha = 1;
  // Stacks three ellipses from the lowest and widest to the top one, so the edges of the lower two
  // show as the thickness of a disc.
  for (const [drop, spread, tone] of [
    [12, 1.16, "#0a0714"],
    [7, 1.08, dark],
    [0, 1, "#2a2148"],
  ] as const) {
    context.beginPath();
    context.ellipse(x, FLOOR_Y + drop, 0.42 * PIECE_SIZE * spread, 18 * spread, 0, 0, 2 * Math.PI);
    context.fillStyle = tone;
    context.fill();
  }
}

/** Paints a hidden throw: three dots while the player is choosing, a padlock afterwards. */
export function paintCover(context: Context, locked: boolean): void {
  const middle = PIECE_SIZE / 2;
  const body = context.createRadialGradient(middle - 24, middle - 30, 8, middle, middle, 74);
  body.addColorStop(0, locked ? "#4a3a2a" : "#39305c");
  body.addColorStop(1, locked ? "#1d150d" : "#171129");
  // A shadow, slightly larger and 4 units lower than the disc that is painted over it.
  fillCircle(context, middle, middle + 4, 70, "rgb(0 0 0 / .4)");
  fillCircle(context, middle, middle, 68, body);
  context.beginPath();
  context.arc(middle, middle, 66, 0, 2 * Math.PI);
  // An empty list means a solid line, so the rim is dashed while the player is choosing and solid
  // once locked.
  context.setLineDash(locked ? [] : [14, 10]);
  context.strokeStyle = locked ? GOLD : "#a99bd6";
  context.lineWidth = 5;
  context.stroke();
  context.setLineDash([]);
  if (!locked) {
    // The middle is 98, so the dots sit at x = 72, 98 and 124.
    for (const step of [-1, 0, 1]) fillCircle(context, middle + step * 26, middle, 7.5, "#cfc4f2");
    return;
  }
  context.beginPath();
  // Canvas angles run clockwise, so going from π to 0 draws the upper half of the circle, from
  // left to right. The two lines then extend its ends downwards as legs.
  context.arc(middle, middle - 8, 17, Math.PI, 0);
  context.lineTo(middle + 17, middle + 2);
  context.moveTo(middle - 17, middle - 8);
  context.lineTo(middle - 17, middle + 2);
  context.strokeStyle = "#f3dfae";
  context.lineWidth = 8;
  context.stroke();
  const lock = context.createLinearGradient(0, middle, 0, middle + 40);
  lock.addColorStop(0, "#ffe3a0");
  lock.addColorStop(1, "#c98f2a");
  context.beginPath();
  // Painted after the shackle, whose legs reach 2 units below the top of the body, so no gap shows
  // between them.
  context.roundRect(middle - 28, middle, 56, 42, 10);
  context.fillStyle = lock;
  context.fill();
  fillCircle(context, middle, middle + 18, 6.5, "#5a3b0c");
}

/** Fallback for a throw's picture that failed to load. */
export function paintThrow(context: Context, choice: Throw): void {
  // Moves the origin to the middle of the picture and doesn't restore it. A second call on the
  // same context would draw off centre.
  context.translate(PIECE_SIZE / 2, PIECE_SIZE / 2);
  context.lineJoin = "round";
  context.lineCap = "round";
  context.lineWidth = 5;
  context.strokeStyle = "#2a2148";
  if (choice === "rock") {
    context.beginPath();
    context.ellipse(0, 6, 62, 50, -0.2, 0, 2 * Math.PI);
    context.fillStyle = "#9aa3b5";
    context.fill();
    context.stroke();
  } else if (choice === "paper") {
    context.beginPath();
    context.roundRect(-46, -60, 92, 120, 8);
    context.fillStyle = "#f7eedb";
    context.fill();
    context.stroke();
    for (const y of [-26, -4, 18]) {
      context.beginPath();
      context.moveTo(-28, y);
      context.lineTo(28, y);
      context.stroke();
    }
  } else {
    context.strokeStyle = "#dfe6f5";
    context.lineWidth = 12;
    // Draws one half of the scissors and then its mirror image. Each blade starts on one side at
    // the top, crosses the middle and ends at the finger ring on the other side: from (30, -62) to
    // (-18, 30), with the ring around (-24, 46).
    for (const side of [-1, 1]) {
      context.beginPath();
      context.moveTo(side * 30, -62);
      context.lineTo(-side * 18, 30);
      context.stroke();
      context.beginPath();
      context.arc(-side * 24, 46, 17, 0, 2 * Math.PI);
      context.stroke();
    }
  }
}
