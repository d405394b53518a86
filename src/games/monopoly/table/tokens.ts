/*
 * Paints a seat's mark onto a canvas texture and places an image of it in the scene.
 */
import type { Engine } from "@/runtime/engine/engine";
import { outline, shade } from "@/runtime/scene/canvasShapes";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { traceSeatMark } from "./seatMark";

const SIZE = 46;
const RADIUS = 12;

export function createToken(scene: Engine.Scene, seat: number): Engine.GameObjects.Image {
  // The key holds only the seat, so the painting must not depend on anything else that varies.
  const key = ensureCanvasTexture(scene, `property-token-${seat}`, SIZE, SIZE, {
    paint: (context) => paintToken(context, seat),
  });
  return scene.add.image(0, 0, key);
}

function paintToken(context: CanvasRenderingContext2D, seat: number): void {
  const { color, dark, soft } = SEAT_PALETTE[seat]!;
  const middle = SIZE / 2;
  const shape = (y: number, radius: number) => traceSeatMark(context, middle, y, seat, radius);
  context.lineJoin = "round";
  // Painted from back to front: a shadow 4 pixels below the middle, a dark edge 2 below, then the
  // face 1 above.
  shape(middle + 4, RADIUS);
  context.fillStyle = "rgb(2 3 7 / 0.45)";
  context.fill();
  outline(context, "rgb(2 3 7 / 0.45)", 8);
  shape(middle + 2, RADIUS);
  outline(context, dark, 8);
  shape(middle - 1, RADIUS);
  outline(context, "#fffdf7", 7);
  outline(context, color, 2);
  context.fillStyle = shade(context, middle - RADIUS, middle + RADIUS, soft, color, color);
  // Filling last covers the inner half of both outlines.
  context.fill();
}
