import type { Table } from "../table/table";

/** How much of a full-screen board is covered at its edges, in board units. */
export interface BoardMargins {
  top: number;
  bottom: number;
  /** Board units per page pixel. */
  unit: number;
}

/**
 * Reports how far texts and pads over the board reach into it, now and after every change. If there
 * are several parts below, the highest visible one counts.
 *
 *     watchMargins(this, { above: hud, below: pad }, (margins) => this.scene?.fit(margins));
 */
export function watchMargins(
  table: Table,
  { above, below }: { above: HTMLElement; below: HTMLElement | readonly HTMLElement[] },
  onChange: (margins: BoardMargins) => void,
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
    onChange({
      top: (upper.bottom - frame.top) * unit,
      bottom: (frame.bottom - lower) * unit,
      unit,
    });
  });
  for (const part of [board, above, ...lowerParts]) observer.observe(part);
  table.unsubscribers.push(() => observer.disconnect());
}
