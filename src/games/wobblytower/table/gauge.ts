import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import type { WobblyTowerState } from "../rules";
import { TOWER_FLOORS } from "../tower";
import { SEATS } from "./layout";

type Context = CanvasRenderingContext2D;

/** Where it stands on the board. */
const PLACE = { x: 648, y: 384, width: 72, height: 400 };
const BOTTOM = 742;
const STEP = 22;
const { danger, panel, textHi } = GAME_COLORS;

/**
 * The whole tower in small: whose floors stand, where it broke, and how many they are. It is painted
 * when that changes: drawn anew in each frame, it would cost as much as all the rest.
 */
export function createGauge(scene: Engine.Scene) {
  const key = ensureCanvasTexture(scene, "wt-gauge", PLACE.width, PLACE.height, {});
  scene.add.image(PLACE.x, PLACE.y, key).setOrigin(0);
  let shown = "";
  return (state: Pick<WobblyTowerState, "floors" | "collapse">, count: string): void => {
    const seats = state.floors.map(({ seat }) => seat);
    const now = `${seats} ${state.collapse?.joint} ${count}`;
    if (now === shown) return;
    shown = now;
    repaintCanvasTexture(scene, key, (context) => {
      context.translate(-PLACE.x, -PLACE.y);
      paintGauge(context, seats, state.collapse?.joint ?? null);
      context.font = `bold 22px ${GAME_FONT_FAMILY}`;
      context.textAlign = "center";
      context.fillStyle = textHi;
      context.fillText(count, 682, 771);
    });
  };
}

function paintGauge(context: Context, seats: readonly number[], joint: number | null): void {
  for (let floor = 0; floor < TOWER_FLOORS; floor += 1) {
    const top = BOTTOM - STEP * (floor + 1) - 1;
    fillBox(context, 675, top, 30, 20, 5, panel, 0.72);
    const seat = seats[floor];
    if (seat === undefined) continue;
    const isFallen = joint !== null && floor >= joint;
    const [color, alpha] = isFallen ? [danger, 0.55] : [SEATS[seat]!.color, 0.95];
    fillBox(context, 678, top + 3, 24, 14, 4, color, alpha);
  }
  if (joint === null) return;
  context.fillStyle = danger;
  context.fillRect(668, BOTTOM - STEP * joint - 2.5, 44, 3);
}

function fillBox(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
  color: string,
  alpha: number,
): void {
  context.globalAlpha = alpha;
  context.fillStyle = color;
  context.beginPath();
  context.roundRect(x, y, width, height, radius);
  context.fill();
  context.globalAlpha = 1;
}
