/*
 * Draws the aids for aiming on top of the pitch: rings around the discs that can be flicked, the
 * predicted way of a flick, and the pull with its power. Layout points go through `toBoard` first,
 * so that the marks fit a turned board too. The pull's `origin`, `dx` and `dy` are used as board
 * pixels without conversion.
 */
import type { PitchLayout, Point } from "../pitch";
import { teamOf } from "../pitch";
import { INKS, TEAM_INKS } from "./look";
import { type Marks, putDots, putGauge, putLine, putMark, putRing } from "./marks";
import { DISC_PX } from "./painting";
import { predictFlick } from "./prediction";
import { type FlickPlan, MAX_PULL_PX, MIN_PULL_PX, type Press } from "./pull";
import { toBoard } from "./view";

export function putHalo(
  marks: Marks,
  layout: PitchLayout,
  isTurned: boolean,
  flickable: readonly number[],
  chosen: number | null,
): void {
  for (const body of flickable) {
    const [x, y] = toBoard(isTurned, layout[body]!);
    putMark(marks, "ring", x, y, TEAM_INKS[teamOf(body)!]!.soft, 0.65);
    // The sight appears only on a chosen disc that is also in `flickable`.
    if (body === chosen) putMark(marks, "sight", x, y);
  }
}

export function putGuide(
  marks: Marks,
  layout: PitchLayout,
  isTurned: boolean,
  { body, aim, power }: FlickPlan,
  isHeld: boolean,
): void {
  const { path, contact } = predictFlick(layout, body, aim, power);
  const way = path.map((point) => toBoard(isTurned, point));
  putDots(marks, way, INKS.text, isHeld ? 0.95 : 0.8);
  // Without a contact, the path ends where the disc comes to rest, and that place gets its own
  // mark.
  if (!contact) {
    const [x, y] = way.at(-1)!;
    putMark(marks, "rest", x, y, INKS.text, 0.55);
    return;
  }
  const [x, y] = toBoard(isTurned, contact.at);
  // A ring of a disc's size shows where the flicked disc is at the contact. The line then belongs
  // to the struck body.
  putRing(marks, x, y, DISC_PX, INKS.text, 0.9);
  const line = contact.line.map((point) => toBoard(isTurned, point));
  putDots(marks, line, INKS.struck, 1);
  putArrowHead(marks, line);
}

function putArrowHead(marks: Marks, way: readonly Point[]): void {
  const [from, to] = way.slice(-2);
  if (!from || !to) return;
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
  // Such a short last piece gives no useful direction for the arrow.
  if (Math.hypot(dx, dy) < 1) return;
  putMark(marks, "arrow", to[0], to[1], INKS.struck, 1, Math.atan2(dy, dx));
}

/**
 * The pull as a band behind the disc, and its power around it. `scale` is board pixels per screen
 * pixel.
 */
export function putPull(
  marks: Marks,
  layout: PitchLayout,
  isTurned: boolean,
  { body, plan, origin, dx, dy, canPull }: Press,
  scale: number,
): void {
  if (!canPull) return;
  const disc = toBoard(isTurned, layout[body]!);
  const [x, y] = disc;
  if (origin) putRing(marks, ...origin, MIN_PULL_PX * scale, INKS.cancel, 0.95);
  if (!plan) {
    putRing(marks, x, y, DISC_PX + 5, INKS.cancel, 0.9);
    return;
  }
  // The 1 avoids a division by zero while the pointer hasn't moved.
  const length = Math.hypot(dx, dy) || 1;
  // The band stops growing at the longest pull. If that were 100 board pixels, a pull of 200 would
  // give 90 / 200 = 0.45, and a band of 90.
  const drawn = (0.9 * Math.min(length, MAX_PULL_PX * scale)) / length;
  const end: Point = [x + dx * drawn, y + dy * drawn];
  putLine(marks, disc, end, 6, INKS.ink, 0.35);
  putLine(marks, disc, end, 3, INKS.text, 0.7);

  // Maps powers 1 to 100 to shares 0 to 1. Only full power reaches exactly 1 and gets the hot
  // colour.
  const share = (plan.power - 1) / 99;
  putGauge(marks, x, y, share, share === 1 ? INKS.hot : INKS.brass);
}
