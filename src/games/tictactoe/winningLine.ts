/*
 * Draws the winning line with its lit cells, either at once or growing from the cell of the last
 * move. `show` stops old tweens, clears both layers and works out anchor and reach; `grow` then
 * animates `growth.reach` and calls `draw` on every update, while `pulse` takes over at the end.
 * With `still` set, nothing moves: the line appears complete and the glow keeps a fixed strength.
 */
import { lerp } from "@/core/numbers";
import type { Engine } from "@/runtime/engine/engine";
import { hexColorToInt } from "@/runtime/table/tokens";
import { CELL_RADIUS, CELL_SIZE, cellCentre, cellKey, cellRect, type Point } from "./board";
import type { Spot } from "./grid";

/** The line that won, drawn over the marks, with its cells lit below them. */
export interface WinningLine {
  /** Draws the line through the cells, or none. A line that is there already is left alone. */
  show(cells: readonly Spot[], lastMove: Spot | null, animate: boolean): void;
}

const GOLD = hexColorToInt("#ffd76a");
const CELL_GLOW = 0.16;
const GLOW_WIDTH = 16;
const CORE_WIDTH = 7;
/**
 * Half of `CORE_WIDTH`, so that the end circles fit the core line exactly. Change the two
 * together.
 */
const END_RADIUS = 3.5;
const GROW_DELAY_MS = 160;
const GROW_MS_PER_CELL = 130;
const PULSE_LOW = 0.45;
const PULSE_MS = 700;

export function createWinningLine(
  scene: Engine.Scene,
  depths: { cells: number; line: number },
  still: boolean,
): WinningLine {
  const glow = scene.add.graphics().setDepth(depths.cells);
  const stroke = scene.add.graphics().setDepth(depths.line);
  const growth = { reach: 0 };
  let shown = "";

  function draw(cells: readonly Spot[], anchor: number, reach: number): void {
    glow.clear().fillStyle(GOLD, CELL_GLOW);
    for (const [index, cell] of cells.entries()) {
      const { x, y } = cellRect(cell);
      if (Math.abs(index - anchor) <= reach) {
        glow.fillRoundedRect(x, y, CELL_SIZE, CELL_SIZE, CELL_RADIUS);
      }
    }
    // Clamping lets one end wait at its last cell while the other still grows.
    const from = pointAlong(cells, Math.max(anchor - reach, 0));
    const to = pointAlong(cells, Math.min(anchor + reach, cells.length - 1));
    stroke.clear();
    for (const [width, alpha] of [
      [GLOW_WIDTH, 0.25],
      [CORE_WIDTH, 1],
    ] as const) {
      stroke.lineStyle(width, GOLD, alpha).lineBetween(from.x, from.y, to.x, to.y);
    }
    // The line itself has flat ends; a circle on each end rounds off the core.
    stroke.fillStyle(GOLD);
    for (const { x, y } of [from, to]) stroke.fillCircle(x, y, END_RADIUS);
  }

  function pulse(): void {
    // Without motion the glow rests at its low value. Otherwise it starts at full strength, fades
    // to 0.45 and returns, 1400 ms for a full cycle, until `show` kills the tween.
    glow.setAlpha(still ? PULSE_LOW : 1);
    if (still) return;
    const tween = { duration: PULSE_MS, ease: "Sine.easeInOut", yoyo: true, repeat: -1 };
    scene.tweens.add({ targets: glow, alpha: PULSE_LOW, ...tween });
  }

  function grow(cells: readonly Spot[], anchor: number, reach: number): void {
    glow.setAlpha(1);
    // Shows the anchor cell and a dot on it during the delay, before the first update of the
    // tween.
    draw(cells, anchor, 0);
    growth.reach = 0;
    scene.tweens.add({
      targets: growth,
      reach,
      delay: GROW_DELAY_MS,
      duration: GROW_MS_PER_CELL * reach,
      ease: "Sine.easeInOut",
      onUpdate: () => draw(cells, anchor, growth.reach),
      onComplete: pulse,
    });
  }

  return {
    show(cells, lastMove, animate) {
      const key = cells.map(cellKey).join("|");
      if (key === shown) return;
      shown = key;
      scene.tweens.killTweensOf([glow, growth]);
      glow.clear();
      stroke.clear();
      // `pointAlong` divides by the number of cells less one, so a single cell must not get past
      // this point.
      if (cells.length < 2) return;
      const placed = lastMove ? cells.map(cellKey).indexOf(cellKey(lastMove)) : 0;
      const anchor = Math.max(placed, 0);
      // The number of cells to the farther end, so the tween ends just as the whole line is
      // covered.
      const reach = Math.max(anchor, cells.length - 1 - anchor);
      if (animate && !still) {
        grow(cells, anchor, reach);
      } else {
        draw(cells, anchor, reach);
        pulse();
      }
    },
  };
}

/** The point so many cells along the line; between two cells for a fraction. */
function pointAlong(cells: readonly Spot[], index: number): Point {
  const [first, last] = [cellCentre(cells[0]!), cellCentre(cells.at(-1)!)];
  // With four cells, index 1.5 gives 0.5, the middle of the line.
  const share = index / (cells.length - 1);
  return { x: lerp(first.x, last.x, share), y: lerp(first.y, last.y, share) };
}
