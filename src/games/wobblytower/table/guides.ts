/*
 * Draws the aiming aids for the next floor: dashed lines up from the roof's edges, the rail with
 * the cable, and two marks to align. Both functions take tower coordinates, where up is negative,
 * and add to the graphics without clearing it, so the caller has to clear it before a new frame.
 */
import type { Engine } from "@/runtime/engine/engine";
import { swingAmplitude } from "../tower";
import { BASE, COLORS, hangY, jointY, STOREY, toScene } from "./layout";

type Graphics = Engine.GameObjects.Graphics;

export function drawGuides(
  graphics: Graphics,
  top: number,
  floors: number,
  hanging: { x: number; y: number },
): void {
  const roof = jointY(floors);
  const rail = hangY(floors) - 10;
  const half = (floors === 0 ? BASE.width : STOREY.width) / 2;
  graphics.lineStyle(3, COLORS.guide, 0.85);
  for (const x of [top - half, top + half]) {
    graphics.lineBetween(x, roof - 2, x, roof - 14);
    for (let y = roof - 22; y - 8 > rail + 4; y -= 16) graphics.lineBetween(x, y, x, y - 8);
  }
  // The amplitude applies to the floor's centre; half a storey more takes the rail to the
  // outermost edge of the swing.
  const reach = toScene(swingAmplitude(floors)) + STOREY.width / 2;
  graphics.lineStyle(2, COLORS.rail, 0.5).lineBetween(top - reach, rail, top + reach, rail);
  graphics.fillStyle(COLORS.rail, 0.7);
  for (const x of [top - reach, top + reach]) graphics.fillCircle(x, rail, 4);
  // A hanging floor rests 10 below the rail. Once it is more than 12 below, it is falling and has
  // no cable.
  if (hanging.y > rail + 12) return;
  graphics.lineStyle(4, COLORS.rail, 0.9).lineBetween(hanging.x, rail, hanging.x, hanging.y);
}

/** Marks the centres of the roof and of the hanging floor, which the player has to align. */
export function drawMarks(
  graphics: Graphics,
  top: number,
  roof: number,
  hanging: { x: number; y: number },
): void {
  graphics.fillStyle(COLORS.ink, 1).fillTriangle(top - 14, roof, top + 14, roof, top, roof - 19);
  graphics.fillStyle(COLORS.guide, 1);
  graphics.fillTriangle(top - 9, roof - 2, top + 9, roof - 2, top, roof - 14);
  const { x } = hanging;
  const floor = hanging.y + STOREY.height;
  graphics.fillStyle(COLORS.ink, 1).fillTriangle(x - 14, floor, x + 14, floor, x, floor + 19);
  graphics.fillStyle(COLORS.guide, 1);
  graphics.fillTriangle(x - 9, floor + 2, x + 9, floor + 2, x, floor + 14);
}
