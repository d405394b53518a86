import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { Seat } from "../board";
import { CHECKER_RADIUS, pointTriangle, type Slot, TRAY, topSpot } from "./layout";
import { countAt, type Stack } from "./stacks";

/** What may be played now, in the viewer's own points. */
export interface Playable {
  /** Whose checkers they are. */
  seat: Seat;
  origins: readonly Slot[];
  selected: Slot | null;
  goals: readonly Slot[];
}

type Graphics = Engine.GameObjects.Graphics;

const ACTION = hexColorToInt(GAME_COLORS.action);
const BRASS = hexColorToInt(GAME_COLORS.boardHighlight);
const SHADE = hexColorToInt(GAME_COLORS.frameShadow);
const LIT_TRAY_HEIGHT = 96;

/** Rings around the checkers that may move, and light on the places that the chosen one reaches. */
export function drawPlayable(
  marks: Graphics,
  { seat, origins, selected, goals }: Playable,
  stacks: readonly Stack[],
  mine: boolean,
): void {
  for (const slot of origins) {
    const { x, y } = topSpot(slot, countAt(stacks, slot, seat), mine);
    const isSelected = slot === selected;
    if (isSelected) marks.fillStyle(ACTION, 0.16).fillCircle(x, y, CHECKER_RADIUS);
    marks.lineStyle(9, SHADE, 0.55).strokeCircle(x, y, CHECKER_RADIUS + 2);
    marks.lineStyle(isSelected ? 7 : 5, ACTION, 1).strokeCircle(x, y, CHECKER_RADIUS + 2);
  }
  for (const slot of goals) {
    if (slot === "off") lightTray(marks, mine);
    else if (slot !== "bar") lightPoint(marks, slot, countAt(stacks, slot, seat), mine);
  }
}

/** The checker that was moved last. */
export function markLastMove(
  marks: Graphics,
  slot: Slot,
  seat: Seat,
  stacks: readonly Stack[],
  mine: boolean,
): void {
  const { x, y } = topSpot(slot, countAt(stacks, slot, seat), mine);
  marks.lineStyle(3, BRASS, 0.9).strokeCircle(x, y, CHECKER_RADIUS - 3.5);
}

function lightPoint(marks: Graphics, point: number, count: number, mine: boolean): void {
  const corners = pointTriangle(point).map(({ x, y }) => new GameEngine.Math.Vector2(x, y));
  marks.fillStyle(ACTION, 0.24).fillPoints(corners, true);
  marks.lineStyle(3, ACTION, 0.8).strokePoints(corners, true, true);
  const { x, y } = topSpot(point, count + 1, mine);
  marks.fillStyle(ACTION, 0.4).fillCircle(x, y, 18);
  marks.lineStyle(4, ACTION, 1).strokeCircle(x, y, CHECKER_RADIUS + 2);
}

function lightTray(marks: Graphics, mine: boolean): void {
  const { left, width, upper, lower, height, radius } = TRAY;
  const middle = (mine ? lower : upper) + height / 2;
  const top = middle - LIT_TRAY_HEIGHT / 2;
  marks.fillStyle(ACTION, 0.24);
  marks.fillRoundedRect(left + 1, top, width - 2, LIT_TRAY_HEIGHT, radius);
  marks.lineStyle(4, ACTION, 1);
  marks.strokeRoundedRect(left + 1, top, width - 2, LIT_TRAY_HEIGHT, radius);
}
