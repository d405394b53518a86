/*
 * Paints the textures of the tower: the standing and the moving floors of both seats, the base and
 * the street. `paintTower` hands each facade to `paintFacade`, which uses the loaded picture or,
 * if it is null, draws windows on a plain wall. The scene finds the floors by the keys from
 * `floorTexture` and `movingTexture`, so creation and use have to share these functions.
 */
import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { BASE, SEATS, STOREY, STREET } from "./layout";

const ASSETS = "/game-assets/wobblytower/";
export const FACADES = {
  storey: `${ASSETS}storey-v1.webp`,
  gold: `${ASSETS}gold-storey-v1.webp`,
  shop: `${ASSETS}shopfront-v1.webp`,
};
type Facade = keyof typeof FACADES;
export type FacadePictures = Record<Facade, HTMLImageElement | null>;

type Context = CanvasRenderingContext2D;

const GOLD = SEAT_PALETTE[3].color;
/**
 * `face` fills the wall behind the picture or the windows, and `edge` colours the strip along the
 * top.
 */
const FACES: Record<Facade, { face: string; edge: string }> = {
  storey: { face: "#a4573f", edge: "#c9b9a4" },
  gold: { face: GOLD, edge: "#f3d48a" },
  shop: { face: "#8c8578", edge: "#c9c1b2" },
};

/** Creates the textures of the tower. Pictures that are missing are replaced by drawings. */
export function paintTower(scene: Engine.Scene, pictures: FacadePictures): void {
  const facade = (key: string, kind: Facade, { width, height }: typeof BASE, seat?: number) =>
    ensureCanvasTexture(scene, key, width, height, {
      paint: (context) => paintFacade(context, kind, width, height, pictures[kind], seat),
    });
  for (const seat of SEATS.keys()) {
    facade(floorTexture(seat), "storey", STOREY, seat);
    facade(movingTexture(seat), "gold", STOREY, seat);
  }
  // Has no seat, so the base gets no owner's mark.
  facade("wt-base", "shop", BASE);
  ensureCanvasTexture(scene, "wt-street", STREET.width, STREET.height, {
    paint: paintStreet,
    soft: true,
  });
}

export const floorTexture = (seat: number) => `wt-floor-${seat}`;
export const movingTexture = (seat: number) => `wt-moving-${seat}`;

function paintFacade(
  context: Context,
  kind: Facade,
  width: number,
  height: number,
  picture: HTMLImageElement | null,
  seat: number | undefined,
): void {
  const { face, edge } = FACES[kind];
  context.fillStyle = face;
  context.fillRect(0, 0, width, height);
  if (picture) {
    context.imageSmoothingQuality = "high";
    // The picture leaves a border of the wall's colour: on a storey of 250 by 80 it covers 246 by
    // 73 and ends 4 above the bottom. The 3 pixels above it are for the edge strip.
    context.drawImage(picture, 2, 3, width - 4, height - 7);
  } else {
    // The middles of the windows as shares of the width: on a storey 47.5, 125 and 202.5.
    paintWindows(context, width, height, kind === "shop" ? [0.2, 0.5, 0.8] : [0.19, 0.5, 0.81]);
  }
  context.fillStyle = edge;
  context.fillRect(1, 0, width - 2, 3);
  // Compares with undefined, because seat 0 is a real owner and is falsy.
  if (seat === undefined) return;
  // A mark in the colour of the floor's owner.
  context.fillStyle = GAME_COLORS.frameShadow;
  // A dark plate first, so that the smaller coloured one on it keeps a thin outline against any
  // facade.
  context.fillRect(width / 2 - 19, 0, 38, 9);
  context.fillStyle = SEATS[seat]!.color;
  context.fillRect(width / 2 - 17, 1, 34, 7);
}

function paintWindows(context: Context, width: number, height: number, places: number[]): void {
  context.fillStyle = "rgb(0 0 0 / 0.14)";
  for (let y = 12; y < height; y += 9) context.fillRect(0, y, width, 1);
  for (const place of places) {
    const x = width * place;
    context.fillStyle = "#f6e3b4";
    context.beginPath();
    context.roundRect(x - 15, height * 0.28, 30, height * 0.56, [15, 15, 3, 3]);
    context.fill();
    context.fillStyle = "#3c5a78";
    context.beginPath();
    // The pane is 4 narrower than its frame on both sides, so the light colour stays visible
    // around it.
    context.roundRect(x - 11, height * 0.34, 22, height * 0.46, [11, 11, 2, 2]);
    context.fill();
  }
}

function paintStreet(context: Context): void {
  const { width, height } = STREET;
  const ground = context.createLinearGradient(0, 0, 0, height);
  ground.addColorStop(0, "#3c4356");
  ground.addColorStop(1, "#1b2130");
  context.fillStyle = ground;
  context.fillRect(0, 0, width, height);
  context.fillStyle = "#6a7085";
  context.fillRect(0, 0, width, 15);
  context.fillStyle = "#a9adbd";
  context.fillRect(0, 0, width, 2);
  context.strokeStyle = "rgb(255 255 255 / 0.07)";
  context.lineWidth = 2;
  // The paving stones fan out towards the viewer.
  for (let x = 0; x <= width; x += 90) {
    context.beginPath();
    context.moveTo(x, 15);
    // The farther a joint is from the middle, the more it slants: the one at x = 0 ends at -420,
    // outside the canvas, and one at 1200 would be vertical.
    context.lineTo(x + (x - width / 2) * 0.35, height);
    context.stroke();
  }
  // A rectangle without height is stroked as a line. The distances grow from 28 to 44 towards the
  // viewer, and the ends lie outside the canvas.
  for (const y of [34, 62, 98, 142]) context.strokeRect(-2, y, width + 4, 0);
}
