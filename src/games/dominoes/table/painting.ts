/*
 * Paints a domino tile and the felt onto a canvas with plain 2D drawing calls. A tile is built up
 * from back to front: shadow, lower edge, face, dividing line, then pips. The felt is a radial
 * gradient with a thin rounded border.
 */
import { PIP_LAYOUT } from "@/runtime/scene/dice/pips";
import type { DominoTile } from "../tiles";
import { TABLE } from "./layout";
import { PIP_RADIUS, PIP_SPACING, TILE_COLORS } from "./pictures";

/**
 * Leaves room for the shadow: its box starts at y = 12 and is 94 high, so it ends at 106.
 */
export const TILE_SIZE = { width: 200, height: 108 };

/** A horizontal tile. */
export function paintTile(context: CanvasRenderingContext2D, [left, right]: DominoTile): void {
  const box = (y: number, fill: string | CanvasGradient) => {
    context.beginPath();
    context.roundRect(3, y, 194, 94, 16);
    context.fillStyle = fill;
    context.fill();
  };
  box(12, "rgb(0 0 0 / .28)");
  box(9, "#b5ab96");
  const ivory = context.createLinearGradient(0, 3, 0, 97);
  ivory.addColorStop(0, "#fffdf6");
  ivory.addColorStop(0.5, TILE_COLORS.face);
  ivory.addColorStop(1, "#e6decb");
  box(3, ivory);
  context.strokeStyle = TILE_COLORS.edge;
  context.lineWidth = 2.5;
  // Outlines the face, because the last call of `box` left its path as the current one.
  context.stroke();

  context.beginPath();
  context.moveTo(100, 14);
  context.lineTo(100, 86);
  context.lineWidth = 4;
  context.lineCap = "round";
  context.stroke();
  for (const [count, middle] of [
    [left, 50],
    [right, 150],
  ] as const) {
    // Offsets are relative to the middle of each half: an x offset of 1 in the right half lands at
    // 150 + 26 = 176.
    for (const [x, y] of PIP_LAYOUT[count]!)
      paintPip(context, middle + x * PIP_SPACING, 50 + y * PIP_SPACING);
  }
}

function paintPip(context: CanvasRenderingContext2D, x: number, y: number): void {
  const dot = (shift: number, radius: number, fill: string) => {
    context.beginPath();
    context.arc(x, y + shift, radius, 0, 2 * Math.PI);
    context.fillStyle = fill;
    context.fill();
  };
  // The order matters: the pip covers most of the light dot, leaving a thin rim below, and the
  // smaller dot then brightens its centre.
  dot(1.6, PIP_RADIUS, "rgb(255 255 255 / .85)");
  dot(0, PIP_RADIUS, TILE_COLORS.pips);
  dot(1.5, PIP_RADIUS - 3, "#4a4e63");
}

/** Used until the picture of the felt has loaded. */
export function paintFelt(context: CanvasRenderingContext2D): void {
  const { width, height } = TABLE;
  const cloth = context.createRadialGradient(
    width * 0.35,
    height * 0.25,
    40,
    width / 2,
    height / 2,
    520,
  );
  cloth.addColorStop(0, "#3f9a78");
  cloth.addColorStop(0.5, "#175a4a");
  cloth.addColorStop(1, "#062a28");
  context.fillStyle = cloth;
  context.fillRect(0, 0, width, height);
  context.beginPath();
  context.roundRect(16, 16, width - 32, height - 32, 22);
  context.strokeStyle = "rgb(215 185 120 / .4)";
  context.lineWidth = 2;
  context.stroke();
}
