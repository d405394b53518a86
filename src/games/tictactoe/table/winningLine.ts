/*
 * Draws the winning line on two graphics layers, one for the lit cells and one for the stroke.
 * `show` clears both, picks the cell of the last move as anchor, and either draws the whole line
 * or lets `grow` redraw it each frame from the anchor outwards. The layers, `growth` and `shown`
 * are shared by all calls, so a new line must first stop the tweens of the previous one.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { CELL_RADIUS, CELL_SIZE, GRID } from "./layout";

/** Draws the winning line over the marks and highlights its cells. */
export interface WinningLine {
  /**
   * Shows the line, or removes it if `cells` is empty. Does nothing if the line is already shown.
   */
  show(cells: readonly Spot[], lastMove: Spot | null, animate: boolean): void;
}

interface WinningLineOptions {
  depths: { cells: number; line: number };
  /** Called when the growing line reaches a cell. */
  onReach(cell: Spot): void;
}

const GOLD = hexColorToInt("#ffd76a");
const CELL_GLOW = 0.16;
/**
 * Painted in this order, so the narrow opaque line lies on top of the wide faint one.
 */
const STROKES = [
  { width: 16, alpha: 0.25 },
  { width: 7, alpha: 1 },
];
const GROW_DELAY_MS = 160;
const GROW_MS_PER_CELL = 130;
const PULSE_LOW = 0.45;

export function createWinningLine(
  scene: Engine.Scene,
  { depths, onReach }: WinningLineOptions,
): WinningLine {
  const glow = scene.add.graphics().setDepth(depths.cells);
  const stroke = scene.add.graphics().setDepth(depths.line);
  // The tween changes this one object, which lets `show` find and stop an earlier growth.
  const growth = { reach: 0 };
  let shown = "";

  /** Draws the line up to `reach` cells from the anchor, in both directions. */
  function draw(cells: readonly Spot[], anchor: number, reach: number): void {
    glow.clear().fillStyle(GOLD, CELL_GLOW);
    for (const [index, cell] of cells.entries()) {
      const { x, y } = cellRect(GRID, cell);
      if (Math.abs(index - anchor) <= reach) {
        glow.fillRoundedRect(x, y, CELL_SIZE, CELL_SIZE, CELL_RADIUS);
      }
    }
    // Draw a horizontal rounded rectangle and rotate the layer: this gives the line round ends.
    const [start, next] = [cellCentre(GRID, cells[0]!), cellCentre(GRID, cells[1]!)];
    const [dx, dy] = [next.x - start.x, next.y - start.y];
    const step = Math.hypot(dx, dy);
    // Each end stops at the last cell on its side. With four cells, anchor 1 and reach 1.5, the
    // line runs from step 0 to step 2.5.
    const from = Math.max(anchor - reach, 0) * step;
    const to = Math.min(anchor + reach, cells.length - 1) * step;
    // The layer starts at the first cell's centre and its x axis follows the line, so `from` and
    // `to` are plain distances.
    stroke.clear().setPosition(start.x, start.y).setRotation(Math.atan2(dy, dx));
    for (const { width, alpha } of STROKES) {
      const half = width / 2;
      stroke.fillStyle(GOLD, alpha);
      // At reach 0 this is a dot as wide as the stroke, centred on the anchor.
      stroke.fillRoundedRect(from - half, -half, to - from + width, width, half);
    }
  }

  async function grow(cells: readonly Spot[], anchor: number, reach: number): Promise<void> {
    let reached = 0;
    const onFrame = () => {
      draw(cells, anchor, growth.reach);
      for (const [index, cell] of cells.entries()) {
        const distance = Math.abs(index - anchor);
        // Reports a cell once, in the frame that passes it: going from 0.8 to 1.3 reports distance
        // 1. The anchor, at distance 0, is never reported.
        if (distance > reached && distance <= growth.reach) onReach(cell);
      }
      reached = growth.reach;
    };
    growth.reach = 0;
    const pace = { delay: GROW_DELAY_MS, ms: GROW_MS_PER_CELL * reach, ease: "Sine.easeInOut" };
    if (await tweenTo(scene, growth, { reach }, { ...pace, onFrame })) beat();
  }

  function beat(): void {
    pulse(scene, glow, { alpha: PULSE_LOW });
  }

  return {
    show(cells, lastMove, animate) {
      const keys = cells.map(cellKey);
      if (keys.join("|") === shown) return;
      shown = keys.join("|");
      scene.tweens.killTweensOf([glow, growth]);
      glow.clear().setAlpha(1);
      stroke.clear();
      if (cells.length < 2) return;
      // A last move outside the line gives −1, which becomes the first cell.
      const anchor = Math.max(lastMove ? keys.indexOf(cellKey(lastMove)) : 0, 0);
      // The distance to the farther end: with four cells and anchor 1 it is 2, so growing takes
      // 260 ms after the delay.
      const reach = Math.max(anchor, cells.length - 1 - anchor);
      if (animate) {
        grow(cells, anchor, reach);
      } else {
        draw(cells, anchor, reach);
        beat();
      }
    },
  };
}
