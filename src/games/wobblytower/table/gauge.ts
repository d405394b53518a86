/*
 * Shows the tower in miniature near the right edge of the board and returns the function that
 * updates it. The images are created once, with an empty room and a hidden block for each possible
 * floor; an update then changes visibility, tint and the place of the crack. The closure keeps the
 * last state and the last count, so a call with the same two returns at once.
 */
import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS, GAME_FONT_FAMILY, hexColorToInt } from "@/runtime/tokens";
import type { WobblyTowerState } from "../rules";
import { TOWER_FLOORS } from "../tower";
import { COLORS, SEAT_INTS } from "./layout";

const MIDDLE = 690;
const BOTTOM = 742;
const STEP = 22;
const LABEL = { width: 72, height: 28 };

/**
 * The middle of a floor's room: 729 for floor 0, 707 for floor 1. Rooms are 20 high in steps of
 * 22, which leaves a gap of 2.
 */
const floorY = (floor: number) => BOTTOM - STEP * (floor + 1) + 9;

/**
 * A small overview of the tower: the owners of its floors, where it broke, and the number of
 * floors. Its parts are textures, because drawing them as shapes would double the cost of each
 * frame.
 */
export function createGauge(scene: Engine.Scene) {
  const room = paintBox(scene, "wt-room", 30, 20, 5);
  const block = paintBox(scene, "wt-block", 24, 14, 4);
  const at = Array.from({ length: TOWER_FLOORS }, (_, floor) => floorY(floor));
  for (const y of at) {
    scene.add.image(MIDDLE, y, room).setTint(hexColorToInt(GAME_COLORS.panel)).setAlpha(0.72);
  }
  const blocks = at.map((y) => scene.add.image(MIDDLE, y, block).setVisible(false));
  const crack = scene.add.rectangle(MIDDLE, 0, 44, 3, COLORS.danger).setVisible(false);
  const label = ensureCanvasTexture(scene, "wt-count", LABEL.width, LABEL.height, {});
  // Avoids the board's round corner.
  scene.add.image(MIDDLE - 14, 762, label);
  let shown: unknown = null;
  let written = "";

  return (state: Pick<WobblyTowerState, "floors" | "collapse">, count: string) => {
    // States are compared by identity, so one that was changed in place would not be redrawn.
    if (state === shown && count === written) return;
    shown = state;
    const { floors, collapse } = state;
    blocks.forEach((image, floor) => {
      const placed = floors[floor];
      image.setVisible(placed !== undefined);
      if (!placed) return;
      const isFallen = collapse !== null && floor >= collapse.joint;
      image.setTint(isFallen ? COLORS.danger : SEAT_INTS[placed.seat]!);
      image.setAlpha(isFallen ? 0.55 : 0.95);
    });
    crack.setVisible(collapse !== null);
    // Joint 1 gives 719, between floor 0 at 729 and floor 1 at 707.
    if (collapse) crack.setY(BOTTOM - STEP * collapse.joint - 1);
    // A new state with the same count needs no new text, so the canvas is left as it is.
    if (count === written) return;
    written = count;
    repaintCanvasTexture(scene, label, (context) => {
      context.font = `bold 22px ${GAME_FONT_FAMILY}`;
      context.textAlign = "center";
      context.fillStyle = GAME_COLORS.textHi;
      context.fillText(count, LABEL.width / 2, 21);
    });
  };
}

/** Painted white, so that it can be tinted. */
function paintBox(
  scene: Engine.Scene,
  key: string,
  width: number,
  height: number,
  radius: number,
): string {
  return ensureCanvasTexture(scene, key, width, height, {
    paint(context) {
      context.fillStyle = "#fff";
      context.beginPath();
      context.roundRect(0, 0, width, height, radius);
      context.fill();
    },
  });
}
