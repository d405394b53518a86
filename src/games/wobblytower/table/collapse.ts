import type { Engine } from "@/runtime/engine/engine";
import { type CollapseRecord, jointSupport } from "../tower";
import { COLORS, jointY, STOREY, toScene } from "./layout";

export const FALLING_MS = 1300;

/**
 * The pose of the falling part after a share of the collapse. With reduced motion (`still`), it
 * only leans.
 */
export function poseOf(share: number, side: 1 | -1, still: boolean) {
  const fallen = share ** 2;
  const turn = still ? 9 : 72 * fallen;
  return {
    x: still ? 0 : 40 * side * fallen,
    y: still ? 0 : 120 * fallen ** 2,
    rotation: (turn * side * Math.PI) / 180,
    alpha: still ? 0.85 : 1 - 0.45 * fallen,
  };
}

/** Marks where the tower broke, and the centre of mass that was no longer supported. */
export function drawBreak(
  graphics: Engine.GameObjects.Graphics,
  centres: readonly number[],
  { joint, side, pivot }: CollapseRecord,
): void {
  const { contact, centreOfMass } = jointSupport(centres, joint);
  const y = jointY(joint);
  const edge = toScene(pivot);
  graphics.clear();
  if (contact) {
    const [left, right] = contact.map(toScene) as [number, number];
    graphics.lineStyle(7, COLORS.danger, 0.95).lineBetween(left, y, right, y);
  }
  graphics.lineStyle(4, COLORS.danger, 1).beginPath();
  graphics.moveTo(edge, y - 26);
  graphics.lineTo(edge - 7 * side, y - 16);
  graphics.lineTo(edge + 4 * side, y - 9);
  graphics.lineTo(edge - 3 * side, y);
  graphics.strokePath();

  const x = toScene(centreOfMass);
  const top = y - (STOREY.height / 2) * (centres.length - joint);
  graphics.lineStyle(3, COLORS.danger, 0.9);
  for (let at = top; at < y + 26; at += 14) {
    graphics.lineBetween(x, at, x, Math.min(at + 7, y + 26));
  }
  graphics.fillStyle(COLORS.danger, 1).fillCircle(x, top, 9);
  graphics.fillTriangle(x - 9, y + 22, x + 9, y + 22, x, y + 36);
}
