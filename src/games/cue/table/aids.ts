/*
 * Paints the aids a player sees while preparing a strike: rings around balls and pockets, the
 * aiming line with its predicted contact, and the power ring. `paintAids` reads the `TableView`
 * and picks the painters that apply. Table positions pass through `onBoard` first, and all offsets
 * and widths after that are in board pixels. Later strokes cover earlier ones on the same layer,
 * so shadows come before the coloured lines they frame. Nothing here clears a layer.
 */
import type { Engine } from "@/runtime/engine/engine";
import { mixColors } from "@/runtime/scene/mixColors";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { BallPosition, CueTableSpec } from "../tablePhysics";
import type { AimGuide, GuideHit } from "./aimGuide";
import { fillDisc, strokeDashes, strokeLine, strokeRing } from "./shapes";
import { ballPx, type Place, pocketPx, toBoardPx } from "./units";
import type { TableView } from "./view";

type Graphics = Engine.GameObjects.Graphics;

const IVORY = hexColorToInt(GAME_COLORS.tileIvory);
const SHADOW = hexColorToInt(GAME_COLORS.frameShadow);
const DANGER = hexColorToInt(GAME_COLORS.danger);
const BRASS = hexColorToInt(GAME_COLORS.brass);
const ACTION = hexColorToInt(GAME_COLORS.action);
const PALE = hexColorToInt(GAME_COLORS.textLo);

/**
 * Both ways are measured from a ball's centre, so the visible part of the object ball's line is
 * shorter by its radius.
 */
const OBJECT_WAY_PX = 150;
const CUE_WAY_PX = 70;
const BOUNCE_PX = 110;

export const onBoard = ([x, y]: Place): Place => [toBoardPx(x), toBoardPx(y)];
/**
 * The direction must have length 1 for `by` to be a distance in pixels. A negative `by` goes
 * backwards.
 */
const beyond = ([x, y]: Place, [dx, dy]: Place, by: number): Place => [x + dx * by, y + dy * by];

/** Draws the aiming line below the balls (`under`) and the marks at its end above them (`over`). */
export function paintAids(
  under: Graphics,
  over: Graphics,
  table: CueTableSpec,
  balls: readonly BallPosition[],
  view: TableView,
): void {
  const { cue, mode, guide, draw } = view;
  // Past this line `cue` is a real position, which all the marks around the cue ball rely on.
  if (mode === "watch" || !cue) return;
  const radius = ballPx(table) / 2;
  const at = onBoard(cue);
  paintNamed(over, balls, view, radius);
  if (view.callPockets) paintPocketCalls(over, table, view.pocket);
  if (mode === "place") paintHand(over, at, radius, view.placeable ? BRASS : DANGER);
  if (guide) paintGuide(under, over, at, guide, radius);
  if (draw > 0) paintPower(over, at, radius + 11, draw);
}

/**
 * Rings the nominated ball, or the one that the aim hits, and before a nomination all balls to
 * choose from.
 */
function paintNamed(
  over: Graphics,
  balls: readonly BallPosition[],
  { nominations = [], nominated = null, showNominations = true, guide }: TableView,
  radius: number,
): void {
  // An id without a ball in `balls` is skipped silently.
  const ring = (id: number, by: number, width: number, color: number, alpha: number) => {
    const ball = balls.find(([each]) => each === id);
    if (ball) strokeRing(over, onBoard([ball[1], ball[2]]), radius + by, width, color, alpha);
  };
  if (showNominations && nominated === null) {
    for (const id of nominations) ring(id, 5, 2.5, BRASS, 0.6);
  }
  // A nomination takes precedence over the aim. Without one, only a legal hit is ringed, since
  // `paintHit` crosses out an illegal one.
  const shown = nominated ?? (guide?.hit?.legal ? guide.hit.id : null);
  if (shown === null) return;
  // The shadow is 3 px wider than the ivory ring at the same radius, which leaves a dark edge of
  // 1.5 px on both sides.
  ring(shown, 4, 5.5, SHADOW, 0.95);
  ring(shown, 4, 2.5, IVORY, 1);
}

/**
 * While `chosen` is null it equals no index, so all pockets get the faint ring that offers them
 * for choice.
 */
function paintPocketCalls(over: Graphics, table: CueTableSpec, chosen: number | null): void {
  for (const [index, pocket] of table.pockets.entries()) {
    if (index === chosen) paintCalledPocket(over, table, index);
    else strokeRing(over, onBoard(pocket), pocketPx(table) + 7, 2.5, BRASS, 0.45);
  }
}

export function paintCalledPocket(graphics: Graphics, table: CueTableSpec, index: number): void {
  // The index must belong to a pocket of this table, otherwise `onBoard` throws on the undefined
  // place.
  const at = onBoard(table.pockets[index]!);
  const radius = pocketPx(table);
  fillDisc(graphics, at, radius + 8, BRASS, 0.22);
  strokeRing(graphics, at, radius + 10, 5, BRASS, 1);
}

/** Four arrows show that the cue ball can be dragged. */
function paintHand(over: Graphics, at: Place, radius: number, color: number): void {
  strokeRing(over, at, radius + 8, 3, color, 1);
  const sides: Place[] = [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
  ];
  // The tips lie 22 px outside the ball and the arrows are 8 px long, so they start 14 px outside,
  // clear of the ring at 8 px.
  for (const side of sides) paintArrow(over, beyond(at, side, radius + 22), side, 8, 6, color);
}

function paintArrow(
  graphics: Graphics,
  tip: Place,
  [dx, dy]: Place,
  length: number,
  half: number,
  color: number,
): void {
  // The centre of the arrow's base. The other two corners lie `half` to each side, at right angles
  // to the direction: tip 22, 0 with direction 1, 0, length 8 and half 6 gives 14, 6 and 14, −6.
  const [x, y] = beyond(tip, [dx, dy], -length);
  graphics
    .fillStyle(color, 1)
    .fillTriangle(...tip, x - dy * half, y + dx * half, x + dy * half, y - dx * half);
}

function paintGuide(
  under: Graphics,
  over: Graphics,
  cue: Place,
  { end, hit, bounce }: AimGuide,
  radius: number,
): void {
  const at = onBoard(end);
  // A line that hits nothing counts as harmless and stays ivory.
  const color = hit && !hit.legal ? DANGER : IVORY;
  strokeLine(under, cue, at, 14, SHADOW, 0.26);
  strokeLine(under, cue, at, 7, color, 0.95);
  // The bounce is shown only if no ball is hit, because a contact would change the cue ball's way.
  if (hit) paintHit(under, over, at, hit, radius, color);
  else if (bounce) strokeDashes(under, at, beyond(at, bounce, BOUNCE_PX), 4, IVORY, 0.65, [10, 7]);
}

function paintHit(
  under: Graphics,
  over: Graphics,
  ghost: Place,
  { legal, object, objectDir, cueDir }: GuideHit,
  radius: number,
  color: number,
): void {
  strokeRing(over, ghost, radius, 10, SHADOW, 0.3);
  strokeRing(over, ghost, radius, 5, color, 1);
  const [x, y] = onBoard(object);
  if (!legal) {
    // The ends of the cross are 0.6 × √2, or about 0.85 radii from the centre, so it stays within
    // the ball.
    const half = 0.6 * radius;
    strokeLine(over, [x - half, y - half], [x + half, y + half], 5, DANGER, 1);
    strokeLine(over, [x - half, y + half], [x + half, y - half], 5, DANGER, 1);
    // An illegal hit gets no predicted ways.
    return;
  }
  const from = beyond([x, y], objectDir, radius);
  const to = beyond([x, y], objectDir, OBJECT_WAY_PX);
  strokeLine(under, from, to, 15, SHADOW, 0.26);
  strokeLine(under, from, to, 7, IVORY, 0.95);
  // The tip is 20 px past the line's end and the arrow 22 px long, so it overlaps the line by 2 px
  // and leaves no gap.
  paintArrow(over, beyond(to, objectDir, 20), objectDir, 22, 12, IVORY);
  if (cueDir) {
    strokeDashes(under, ghost, beyond(ghost, cueDir, CUE_WAY_PX), 4, PALE, 1, [8, 6]);
  }
}

function paintPower(over: Graphics, [x, y]: Place, radius: number, draw: number): void {
  const [calm, wild] = draw < 0.5 ? [ACTION, BRASS] : [BRASS, DANGER];
  // Each half of the range runs through a full mix from 0 to 100: a draw of 0.25 is halfway to
  // brass, 0.75 halfway to danger. Both halves give brass at 0.5, so the colour doesn't jump.
  const color = mixColors(calm, wild, 100 * (draw < 0.5 ? 2 * draw : 2 * draw - 1));
  // Angle 0 points right and y grows downwards, so a quarter turn back is the top. The mark for
  // 0.25 is therefore on the right, and the one for 1 at the top.
  const top = -Math.PI / 2;
  strokeRing(over, [x, y], radius, 7, SHADOW, 0.6);
  strokeRing(over, [x, y], radius, 4.5, color, 1, draw);
  for (const quarter of [0.25, 0.5, 0.75, 1]) {
    const angle = top + 2 * Math.PI * quarter;
    const out: Place = [Math.cos(angle), Math.sin(angle)];
    // A mark lights up as soon as the draw equals its quarter.
    const isReached = draw >= quarter;
    const tick = [beyond([x, y], out, radius - 3), beyond([x, y], out, radius + 4)] as const;
    strokeLine(over, ...tick, 2, isReached ? IVORY : PALE, isReached ? 1 : 0.5);
  }
}
