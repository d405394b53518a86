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
 * board; one that is hidden is left out.
 *
 *     watchMargins(this, { above: hud, below: pad }, (margins) => this.scene?.fit(margins));
 */
export function watchMargins(
  table: Table,
  { above, below }: { above: HTMLElement; below: HTMLElement },
  tell: (margins: BoardMargins) => void,
): void {
  const { board } = table.els;
  if (!board || typeof ResizeObserver === "undefined") return;
  const observer = new ResizeObserver(() => {
    const frame = board.getBoundingClientRect();
    const upper = above.getBoundingClientRect();
    const lower = below.getBoundingClientRect();
    if (!frame.width || !upper.height || !lower.height) return;
    const unit = table.cfg.boardWidth / frame.width;
    tell({
      top: (upper.bottom - frame.top) * unit,
      bottom: (frame.bottom - lower.top) * unit,
      unit,
    });
  });
  for (const part of [board, above, below]) observer.observe(part);
  table.unsubscribers.push(() => observer.disconnect());
}
