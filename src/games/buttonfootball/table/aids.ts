import type { Engine } from "@/runtime/engine/engine";
import type { PitchLayout, Point } from "../pitch";
import { teamOf } from "../pitch";
import { INKS, TEAM_INKS } from "./look";
import { BALL_PX, DISC_PX } from "./painting";
import { predictFlick } from "./prediction";
import { type FlickPlan, LONGEST_PX, type Press, SHORTEST_PX } from "./pull";
import { pullPower, toBoard } from "./view";

type Graphics = Engine.GameObjects.Graphics;

const DOT = { radius: 4.6, every: 16 };
const UP = -Math.PI / 2;

/** Rings around the discs that may be flicked, and a sight around the chosen one. */
export function drawHalo(
  graphics: Graphics,
  layout: PitchLayout,
  isTurned: boolean,
  flickable: readonly number[],
  chosen: number | null,
): void {
  graphics.clear();
  for (const body of flickable) {
    const [x, y] = toBoard(isTurned, layout[body]!);
    graphics.lineStyle(3, TEAM_INKS[teamOf(body)!]!.soft, 0.65).strokeCircle(x, y, DISC_PX + 5);
  }
  if (chosen === null || !flickable.includes(chosen)) return;
  const [x, y] = toBoard(isTurned, layout[chosen]!);
  graphics.lineStyle(5, INKS.brass, 1).strokeCircle(x, y, DISC_PX + 9);
  for (const [dx, dy] of [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
  ] as const) {
    const [from, to] = [DISC_PX + 9, DISC_PX + 17];
    graphics.lineBetween(x + dx * from, y + dy * from, x + dx * to, y + dy * to);
  }
}

/** Where the flick will go: the disc's way, and that of what it meets. */
export function drawGuide(
  graphics: Graphics,
  layout: PitchLayout,
  isTurned: boolean,
  { body, aim, power }: FlickPlan,
  isHeld: boolean,
): void {
  const { path, contact } = predictFlick(layout, body, aim, power);
  const way = path.map((point) => toBoard(isTurned, point));
  graphics.clear();
  drawDots(graphics, way, INKS.text, isHeld ? 0.95 : 0.8);
  if (!contact) {
    const [x, y] = way.at(-1)!;
    graphics.lineStyle(3, INKS.text, 0.55).strokeCircle(x, y, BALL_PX + 1.5);
    return;
  }
  const [x, y] = toBoard(isTurned, contact.at);
  graphics.lineStyle(3, INKS.text, 0.9).strokeCircle(x, y, DISC_PX);
  const line = contact.line.map((point) => toBoard(isTurned, point));
  drawDots(graphics, line, INKS.struck, 1);
  drawArrowHead(graphics, line);
}

function drawDots(graphics: Graphics, way: readonly Point[], color: number, alpha: number): void {
  graphics.fillStyle(color, alpha);
  let next = DOT.every;
  for (const [index, [toX, toY]] of way.entries()) {
    if (index === 0) continue;
    const [fromX, fromY] = way[index - 1]!;
    const length = Math.hypot(toX - fromX, toY - fromY);
    for (; next <= length; next += DOT.every) {
      const share = next / length;
      const [x, y] = [fromX + (toX - fromX) * share, fromY + (toY - fromY) * share];
      graphics.fillCircle(x, y, DOT.radius);
    }
    next -= length;
  }
}

function drawArrowHead(graphics: Graphics, way: readonly Point[]): void {
  const [from, to] = way.slice(-2);
  if (!from || !to) return;
  const length = Math.hypot(to[0] - from[0], to[1] - from[1]);
  if (length < 1) return;
  const [ux, uy] = [(to[0] - from[0]) / length, (to[1] - from[1]) / length];
  const [x, y] = to;
  graphics.fillTriangle(x + 10 * ux, y + 10 * uy, x - 8 * uy, y + 8 * ux, x + 8 * uy, y - 8 * ux);
}

/** The band that is drawn back, and its power around the disc; `scale`: board pixels to a screen's. */
export function drawPull(
  graphics: Graphics,
  layout: PitchLayout,
  isTurned: boolean,
  { body, plan, origin, dx, dy, travel, canPull }: Press,
  scale: number,
): void {
  graphics.clear();
  if (!canPull) return;
  const [x, y] = toBoard(isTurned, layout[body]!);
  if (origin) {
    graphics.lineStyle(3, INKS.cancel, 0.95).strokeCircle(...origin, SHORTEST_PX * scale);
  }
  if (!plan) {
    graphics.lineStyle(4, INKS.cancel, 0.9).strokeCircle(x, y, DISC_PX + 5);
    return;
  }
  const length = Math.hypot(dx, dy) || 1;
  const drawn = (0.9 * Math.min(length, LONGEST_PX * scale)) / length;
  const [endX, endY] = [x + dx * drawn, y + dy * drawn];
  graphics.lineStyle(6, INKS.ink, 0.35).lineBetween(x, y, endX, endY);
  graphics.lineStyle(3, INKS.text, 0.7).lineBetween(x, y, endX, endY);

  const power = pullPower((travel - SHORTEST_PX) / (LONGEST_PX - SHORTEST_PX));
  graphics.lineStyle(7, INKS.ink, 0.35).strokeCircle(x, y, DISC_PX + 10);
  graphics.lineStyle(7, power === 100 ? INKS.hot : INKS.brass, 1).beginPath();
  graphics.arc(x, y, DISC_PX + 10, UP, UP + (2 * Math.PI * (power - 1)) / 99).strokePath();
}
