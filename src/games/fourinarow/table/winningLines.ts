/*
 * Draws winning lines over the board, growing out of the last disc, then fades the other discs and
 * lets the lines pulse. `show` starts with `clear`, and both share `faded` and `stopPulse`. The
 * array in `faded` also serves as a token: replacing it makes an animation still waiting in `show`
 * give up. Without animation the lines and the fading appear at once, and just the pulse runs.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { GRID } from "./layout";

type Images = ReadonlyMap<string, Engine.GameObjects.Image>;

/** Draws the winning lines and fades all other discs. */
export interface WinningLines {
  show(lines: readonly Spot[][], lastDisc: Spot | null, discs: Images, animate: boolean): void;
  clear(): void;
}

const MINT = hexColorToInt("#8ff4dc");
const STROKES = [
  { width: 22, alpha: 0.26 },
  { width: 8, alpha: 1 },
];
const GROW_MS = 280;
const FADED = { alpha: 0.5, ms: 220 };
const SWELL = { scale: 1.12, ms: 160 };
const PULSE = { alpha: 0.5, ms: 650 };

export function createWinningLines(scene: Engine.Scene, depth: number): WinningLines {
  const drawing = scene.add.graphics().setDepth(depth);
  let faded: Engine.GameObjects.Image[] = [];
  let stopPulse = () => {};

  /** Draws the lines growing from the last disc; `grown` goes from 0 to 1. */
  function draw(lines: readonly Spot[][], origin: Spot | null, grown: number): void {
    drawing.clear();
    for (const line of lines) {
      const [first, last] = [cellCentre(GRID, line[0]!), cellCentre(GRID, line.at(-1)!)];
      const start = origin ? cellCentre(GRID, origin) : first;
      // At 0 both ends sit on the origin, at 1 they reach the outer discs; a null origin makes the
      // line grow from its first disc.
      const from = between(start, first, grown);
      const to = between(start, last, grown);
      for (const { width, alpha } of STROKES) {
        drawing.lineStyle(width, MINT, alpha).lineBetween(from.x, from.y, to.x, to.y);
        // Only the opaque stroke gets round ends; translucent circles would overlap their line and
        // look denser there.
        if (alpha < 1) continue;
        drawing.fillStyle(MINT, 1);
        for (const end of [from, to]) drawing.fillCircle(end.x, end.y, width / 2);
      }
    }
  }

  function clear(): void {
    stopPulse();
    // Fades are stopped before the alpha is reset, or a running one would overwrite it.
    scene.tweens.killTweensOf(faded);
    for (const image of faded) image.setAlpha(1);
    faded = [];
    // The pulse changes the drawing's own alpha, which clearing the strokes doesn't reset.
    drawing.clear().setAlpha(1);
  }

  return {
    clear,
    async show(lines, lastDisc, discs, animate) {
      clear();
      const winning = new Set(lines.flat().map(cellKey));
      const others = [...discs].filter(([key]) => !winning.has(key)).map(([, image]) => image);
      faded = others;
      if (animate) {
        // Starts fast and slows down: a share of 0.5 gives 1 − 0.5³ = 0.875 of the growth.
        const grow = (share: number) => draw(lines, lastDisc, 1 - (1 - share) ** 3);
        const growth = { share: 0 };
        const options = { ms: GROW_MS, ease: "Linear", onFrame: grow };
        // A new state may have cleared the lines during the animation.
        if (!(await tweenTo(scene, growth, { share: 1 }, options)) || faded !== others) return;
        tweenTo(scene, others, { alpha: FADED.alpha }, { ms: FADED.ms });
        const swelling = [...discs].filter(([key]) => winning.has(key)).map(([, image]) => image);
        tweenTo(scene, swelling, { scale: SWELL.scale }, { ms: SWELL.ms, yoyo: true });
      } else {
        draw(lines, null, 1);
        for (const image of others) image.setAlpha(FADED.alpha);
      }
      stopPulse = pulse(scene, drawing, { alpha: PULSE.alpha }, { ms: PULSE.ms });
    },
  };
}

interface Point {
  x: number;
  y: number;
}

function between(from: Point, to: Point, share: number): Point {
  return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
}
