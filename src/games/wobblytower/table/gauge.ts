import type { Engine } from "@/runtime/engine/engine";
import type { WobblyTowerState } from "../rules";
import { TOWER_FLOORS } from "../tower";
import { COLORS, SEAT_INTS } from "./layout";

const BOTTOM = 742;
const STEP = 22;

/** The whole tower in small: whose floors stand, and where it broke. */
export function drawGauge(
  graphics: Engine.GameObjects.Graphics,
  { floors, collapse }: Pick<WobblyTowerState, "floors" | "collapse">,
): void {
  graphics.clear();
  for (let floor = 0; floor < TOWER_FLOORS; floor += 1) {
    const top = BOTTOM - STEP * (floor + 1) - 1;
    graphics.fillStyle(COLORS.panel, 0.72).fillRoundedRect(675, top, 30, 20, 5);
    const placed = floors[floor];
    if (!placed) continue;
    const isFallen = collapse !== null && floor >= collapse.joint;
    const [color, alpha] = isFallen ? [COLORS.danger, 0.55] : [SEAT_INTS[placed.seat]!, 0.95];
    graphics.fillStyle(color, alpha).fillRoundedRect(678, top + 3, 24, 14, 4);
  }
  if (!collapse) return;
  const y = BOTTOM - STEP * collapse.joint - 1;
  graphics.lineStyle(3, COLORS.danger, 1).lineBetween(668, y, 712, y);
}
