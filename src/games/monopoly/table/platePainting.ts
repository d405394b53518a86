/*
 * Paints the two backgrounds of the board on a canvas: the plate under the spaces and a street map
 * for the centre. Both work in board units taken from the layout.
 */
import { outline } from "@/runtime/scene/canvasShapes";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { GAME_COLORS } from "@/runtime/tokens";
import { BOARD_SIZE, CENTRE_SIZE, CENTRE_START } from "./layout";

const { brass, frameShadow, lcdGrid, lcdScreen } = GAME_COLORS;
const CORNER = 26;

export function paintPlate(context: CanvasRenderingContext2D): void {
  context.beginPath();
  context.roundRect(0, 0, BOARD_SIZE, BOARD_SIZE, CORNER);
  context.fillStyle = frameShadow;
  context.fill();
  context.beginPath();
  // The rim sits 3.5 inside each edge, so the size shrinks by 7. The radius drops from 26 to 23 to
  // keep the two curves roughly parallel.
  context.roundRect(3.5, 3.5, BOARD_SIZE - 7, BOARD_SIZE - 7, CORNER - 3);
  outline(context, brass, 3);
}

export const CITY_PICTURE: BoardPicture = {
  key: "property-city",
  address: "/game-assets/monopoly/tehran.webp",
  width: CENTRE_SIZE,
  height: CENTRE_SIZE,
  paint: paintStreets,
};

/** A simple street map, shown until the picture of the city has loaded. */
function paintStreets(context: CanvasRenderingContext2D): void {
  context.fillStyle = lcdScreen;
  context.fillRect(0, 0, CENTRE_SIZE, CENTRE_SIZE);
  context.beginPath();
  for (let street = 0; street < 6; street++) {
    // Both directions share this offset, which grows by 87 from 0 to 435. The end points are
    // shifted by 27 and 19, so the streets run slightly askew.
    const at = 151 - CENTRE_START + street * 87;
    context.moveTo(6, at);
    context.lineTo(CENTRE_SIZE - 6, at - 27);
    context.moveTo(at, 6);
    context.lineTo(at + 19, CENTRE_SIZE - 6);
  }
  outline(context, lcdGrid, 5);
}
