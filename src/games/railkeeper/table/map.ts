import { outline } from "@/runtime/scene/canvasShapes";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import { pointAlong, type RailEdge, type RailLevel, type RailNode } from "../network";
import { INKS, paintSign } from "./marks";

type Context = CanvasRenderingContext2D;

const { panel, panelInner, tileIvory, brass, danger } = GAME_COLORS;
const SLEEPERS = 13;
const GRAVEL = "#6a4a34";
const WOOD = "#3a2418";

/** Paints the static part of the map, once per level. */
export function paintMap(
  context: Context,
  level: RailLevel,
  formatNumber: (value: number) => string,
): void {
  context.lineCap = "round";
  context.lineJoin = "round";
  for (const edge of level.edges) paintRoad(context, edge);
  for (const node of level.nodes) {
    if (node.kind === "station" || node.kind === "depot") paintHouse(context, node);
    if (node.kind === "buffer") paintBuffer(context, node);
  }
  const depots = level.nodes.filter(({ kind }) => kind === "depot");
  for (const [index, depot] of depots.entries()) {
    paintNumber(context, depot, formatNumber(index + 1));
  }
}

function paintRoad(context: Context, edge: RailEdge): void {
  context.beginPath();
  for (const [x, y] of edge.points) context.lineTo(x, y);
  outline(context, `${panelInner}c0`, 19);
  outline(context, GRAVEL, 15);
  for (let at = 9; at < edge.length; at += SLEEPERS) {
    across(context, edge, at, 7);
    outline(context, WOOD, 3.5);
  }
  for (const side of [-3, 3]) {
    context.beginPath();
    for (let at = 0; at <= edge.length; at += 4) {
      const { x, y, angle } = pointAlong(edge, Math.min(at, edge.length));
      context.lineTo(x - side * Math.sin(angle), y + side * Math.cos(angle));
    }
    outline(context, `${tileIvory}cc`, 2);
  }
  const { x, y, angle } = pointAlong(edge, edge.length / 2);
  context.beginPath();
  for (const turn of [2.4, 0, -2.4]) {
    context.lineTo(x + 6 * Math.cos(angle + turn), y + 6 * Math.sin(angle + turn));
  }
  outline(context, tileIvory, 3);
}

function across(context: Context, edge: RailEdge, at: number, reach: number): void {
  const { x, y, angle } = pointAlong(edge, at);
  const [aside, down] = [reach * Math.sin(angle), reach * Math.cos(angle)];
  context.beginPath();
  context.moveTo(x - aside, y + down);
  context.lineTo(x + aside, y - down);
}

function paintHouse(context: Context, { at: [x, y], destination }: RailNode): void {
  const ink = destination ? INKS[destination] : brass;
  context.beginPath();
  context.ellipse(x, y + 13, 26, 9, 0, 0, 2 * Math.PI);
  context.fillStyle = "rgb(0 0 0 / 0.35)";
  context.fill();
  context.beginPath();
  context.roundRect(x - 20, y - 18, 40, 30, 5);
  context.fillStyle = tileIvory;
  context.fill();
  context.beginPath();
  context.moveTo(x - 26, y - 16);
  context.lineTo(x, y - 33);
  context.lineTo(x + 26, y - 16);
  context.closePath();
  context.fillStyle = ink;
  context.fill();
  if (!destination) {
    context.beginPath();
    context.roundRect(x - 5, y - 2, 10, 14, 4);
    context.fillStyle = panel;
    context.fill();
    return;
  }
  context.beginPath();
  context.arc(x, y + 4, 15, 0, 2 * Math.PI);
  context.fillStyle = ink;
  context.fill();
  outline(context, panel, 3);
  paintSign(context, destination, x, y + 4, 9);
}

/** The number on a depot's roof, which the list of next trains refers to. */
function paintNumber(context: Context, { at: [x, y] }: RailNode, number: string): void {
  context.font = `700 16px ${GAME_FONT_FAMILY}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillStyle = panel;
  context.fillText(number, x, y - 21);
}

function paintBuffer(context: Context, { at: [x, y] }: RailNode): void {
  context.beginPath();
  context.roundRect(x - 16, y - 16, 32, 32, 8);
  context.fillStyle = panel;
  context.fill();
  context.beginPath();
  for (const side of [-9, 9]) {
    context.moveTo(x - 9, y - side);
    context.lineTo(x + 9, y + side);
  }
  outline(context, danger, 6);
}
