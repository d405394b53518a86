import type { Table } from "../table/table";

/** What lies over a board that fills its stage, in board units. */
export interface BoardMargins {
  top: number;
  bottom: number;
  /** Board units to a pixel of the page. */
  unit: number;
}

/**
 * Measures what texts and pads leave of the board, now and whenever that changes. The parts lie over the
 * board; of several below, the highest one that is shown counts.
 *
 *     watchMargins(this, { above: hud, below: pad }, (margins) => this.scene?.fit(margins));
 */
export function watchMargins(
  table: Table,
  { above, below }: { above: HTMLElement; below: HTMLElement | readonly HTMLElement[] },
  tell: (margins: BoardMargins) => void,
): void {
  const { board } = table.els;
  if (!board || typeof ResizeObserver === "undefined") return;
  const lowerParts = [below].flat();
  const observer = new ResizeObserver(() => {
    const frame = board.getBoundingClientRect();
    const upper = above.getBoundingClientRect();
    const shown = lowerParts.map((part) => part.getBoundingClientRect()).filter((at) => at.height);
    if (!frame.width || !upper.height || shown.length === 0) return;
    const lower = Math.min(...shown.map((at) => at.top));
    const unit = table.cfg.boardWidth / frame.width;
    tell({
      top: (upper.bottom - frame.top) * unit,
      bottom: (frame.bottom - lower) * unit,
      unit,
    });
  });
  for (const part of [board, above, ...lowerParts]) observer.observe(part);
  table.unsubscribers.push(() => observer.disconnect());
}
