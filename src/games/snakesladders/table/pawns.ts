import type { SeatMark } from "@/runtime/contract";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { disc } from "./painting";

type Context = CanvasRenderingContext2D;

/**
 * Each seat also has a symbol, because some players can't tell the colours apart. SVG paths in a 64
 * × 64 box.
 */
const SIGNS = [
  "M32 21.5a10.5 10.5 0 1 1 0 21 10.5 10.5 0 1 1 0-21ZM32 26.5a5.5 5.5 0 1 0 0 11 5.5 5.5 0 1 0 0-11Z",
  "M32 18 46 32 32 46 18 32ZM32 24 24 32 32 40 40 32Z",
  "M32 14 47 43H17ZM32 24 24.5 38H39.5Z",
  "M29.5 21h5v8.5H43v5h-8.5V43h-5v-8.5H21v-5h8.5Z",
];
const ROUND = "M32 6a26 26 0 1 0 0 52 26 26 0 1 0 0-52Z";

/** A disc with the symbol cut out, shown beside the player's picture. */
export function seatMark(seat: number): SeatMark {
  return { kind: "vector", viewBox: "0 0 64 64", paths: [`${ROUND}${SIGNS[seat]}`] };
}

export const PAWN_SIZE = 44;

export function paintPawn(context: Context, seat: number): void {
  const { color, dark, soft } = SEAT_PALETTE[seat]!;
  const middle = PAWN_SIZE / 2;
  const at = (drop: number) => ({ x: middle, y: middle + drop });
  disc(context, at(5), 18, "rgb(0 0 0 / .4)");
  disc(context, at(2), 18, dark);
  const top = context.createRadialGradient(middle - 6, middle - 9, 1, middle, middle - 2, 18);
  top.addColorStop(0, soft);
  top.addColorStop(0.55, color);
  disc(context, at(-2), 17, top);
  context.strokeStyle = "rgb(255 255 255 / .55)";
  context.lineWidth = 1.5;
  context.beginPath();
  context.arc(middle, middle - 2, 15, 0, 2 * Math.PI);
  context.stroke();
  context.translate(middle, middle - 2);
  context.scale(0.62, 0.62);
  context.translate(-32, -32);
  context.fillStyle = "#fff";
  context.fill(new Path2D(SIGNS[seat]));
}
