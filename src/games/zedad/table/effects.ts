/*
 * Plays the two effects that follow a placed tile: water running through its canals, and a garden
 * opening with a ring, a burst and a label. `runWater` turns the tile's open sides into lists of
 * points and redraws them on a cleared layer in each frame through `drawStream`. `bloom` works on
 * a picture and a ring layer that the caller owns, and skips the movement around the label if
 * motion is reduced.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre, type Point } from "@/runtime/grid/gridLayout";
import { cellAt } from "@/runtime/grid/spots";
import { burst } from "@/runtime/scene/burst";
import { floatText } from "@/runtime/scene/floatText";
import { isMotionReduced, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { type Board, type Garden, openSides, type Placement, type Seat } from "../board";
import { SEATS, WATER } from "../pictures";
import { canalWay, GRID, gardenCentre, OUTWARDS } from "./layout";

type Graphics = Engine.GameObjects.Graphics;

const LIGHT = hexColorToInt(WATER.light);
const BODY = hexColorToInt(WATER.body);
const STREAM = 12;
const FLOW_MS = 340;
const GROW = { from: 0.7, ms: 360, ease: "Back.easeOut" };
const RIPPLE = { from: 0.6, to: 2.1, ms: 520 };
const LABEL = { distance: 56, size: 40, holdMs: 700 };

const add = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y });

/**
 * Animates the water from the connected neighbours to the tile's centre and out through its other
 * canals.
 */
export function runWater(
  scene: Engine.Scene,
  layer: Graphics,
  board: Board,
  tile: Placement,
): Promise<boolean> {
  const centre = cellCentre(GRID, tile);
  const streams = openSides(tile).map((side) => {
    const { x, y } = OUTWARDS[side];
    // A tile on the neighbouring cell brings the water in; the remaining open sides lead it out.
    const comesIn = cellAt(board, tile.row + y, tile.col + x) !== null;
    const way = canalWay(tile, side).map((point) => add(point, centre));
    // `canalWay` runs from the side to the centre, so ways out are reversed. They also begin one
    // unit later, when the water has reached the centre.
    return { way: comesIn ? way : way.reverse(), begins: comesIn ? 0 : 1 };
  });
  const onFrame = (share: number) => {
    layer.clear();
    for (const { way, begins } of streams) {
      // At share 0.25 the ways in are half full and the ways out empty; at 0.75 the ways in are
      // full and the ways out half full.
      drawStream(layer, way, Math.min(Math.max(2 * share - begins, 0), 1));
    }
  };
  return tweenTo(scene, { share: 0 }, { share: 1 }, { ms: FLOW_MS, ease: "Linear", onFrame });
}

/** Draws the first `part` (0 to 1) of the stream, with a highlight at its front. */
function drawStream(layer: Graphics, way: readonly Point[], part: number): void {
  const steps = way.length - 1;
  const reached = Math.round(part * steps);
  layer.fillStyle(BODY).lineStyle(STREAM, BODY);
  for (let step = 1; step <= reached; step++) {
    const [from, to] = [way[step - 1]!, way[step]!];
    layer.lineBetween(from.x, from.y, to.x, to.y);
    // Dots cover the gaps where two segments of a bend meet; the end of the way gets none.
    if (step < steps) layer.fillCircle(to.x, to.y, STREAM / 2);
  }
  const front = way[reached]!;
  // The highlight is left out at 0 and 1, so an empty or a completed stream shows no front.
  if (part > 0 && part < 1) layer.fillStyle(LIGHT).fillCircle(front.x, front.y, STREAM / 2 - 1);
}

interface Bloom {
  garden: Garden;
  /** `ripple` is the layer for a ring that spreads from the garden. */
  picture: Engine.GameObjects.Image;
  ripple: Graphics;
  seat: Seat;
  /** The text with the garden's points. */
  points: string;
}

/**
 * The tweens and the burst are not awaited; the promise settles when the label is done.
 */
export async function bloom(
  scene: Engine.Scene,
  { garden, picture, ripple, seat, points }: Bloom,
): Promise<void> {
  const centre = gardenCentre(garden);
  const { depth } = ripple;
  if (!isMotionReduced(scene)) {
    const color = hexColorToInt(SEATS[seat].color);
    picture.setScale(GROW.from);
    tweenTo(scene, picture, { scaleX: 1, scaleY: 1 }, GROW);
    // Drawn around the layer's own origin, so that moving the layer puts the ring on the garden
    // and scaling widens it evenly, from a radius of 15.6 to 54.6.
    ripple.clear().lineStyle(5, color).strokeCircle(0, 0, 26);
    ripple.setPosition(centre.x, centre.y).setScale(RIPPLE.from).setAlpha(1);
    const spread = { scaleX: RIPPLE.to, scaleY: RIPPLE.to, alpha: 0 };
    tweenTo(scene, ripple, spread, { ms: RIPPLE.ms });
    burst(scene, centre, { colors: [LIGHT, color], depth, count: 14, reach: 58 });
  }
  const place = add(centre, labelStep(garden));
  await floatText(scene, place, points, { depth, size: LABEL.size, holdMs: LABEL.holdMs });
}

/** Offset of the label: beside the garden, or above it for gardens on the left and right edges. */
function labelStep({ side, col }: Garden): Point {
  if (side === "e" || side === "w") return { x: 0, y: -LABEL.distance };
  // The label goes towards the middle of the board: to the right in the left half, otherwise to
  // the left.
  return { x: col < GRID.cols / 2 ? LABEL.distance : -LABEL.distance, y: 0 };
}
