/*
 * Shows the pieces of a player as a row of coloured tokens, with an optional label for the whole
 * group. The row runs from left to right in all languages. A piece that is done keeps its position
 * and colour but loses its text.
 */
import type { CSSProperties } from "react";
import type { SeatPresentation } from "@/runtime/contract";

export function SeatPieces({ label, items }: NonNullable<SeatPresentation["pieces"]>) {
  return (
    <span className="game-seat-pieces" title={label}>
      {label && <span className="sr-only">{label}</span>}
      <span dir="ltr" className="game-seat-pieces__row">
        {items.map(({ color, text, banded, done }, index) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a piece is identified by its position
            key={index}
            className="game-seat-piece"
            data-banded={banded || undefined}
            data-done={done || undefined}
            style={{ "--piece": color } as CSSProperties}
          >
            {done ? null : text}
          </span>
        ))}
      </span>
    </span>
  );
}
