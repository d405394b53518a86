/*
 * Builds the HTML fragments and result settings for a table on its own, and the avatar that stands
 * for a seat. Both exported functions get their picture from `markGlyph`, which puts the tones of
 * `MARK_COLORS` and the shapes of `GLYPH_STROKES` into one inline SVG. Nothing is kept between
 * calls.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { StandaloneParts } from "@/runtime/table/dress";
import { MARK_COLORS, type Mark, markOfPlayer, markOfSeat } from "./marks";
import { moveHint } from "./presentation";
import type { TicTacToeState } from "./rules";

type Table = BaseGameModule<TicTacToeState>;

/** What the table says itself where no shell surrounds it. */
export function standaloneParts(table: Table, state: TicTacToeState): StandaloneParts {
  const host = table.requireHost("standaloneParts");
  const chip = (mark: Mark, count: number) =>
    `<span class="qeb-score-chip"><span class="qeb-score-glyph">${markGlyph(mark)}</span>${table.fmt()(count)}</span>`;
  const separator = '<span class="qeb-score-separator">–</span>';
  const won = state.winner === host.match.myPlayerId;
  // A draw is checked first. A loss, like a game without a winner, gives null here and leaves the
  // heading undefined.
  const heading = state.winner === "draw" ? "ui.draw" : won ? "ui.youWin" : null;
  const markOf = (player: number) => markOfPlayer(state, player);
  return {
    score: chip("x", state.xCount) + separator + chip("o", state.oCount),
    hint: moveHint(table, state),
    results: {
      heading: heading ? host.t(heading) : undefined,
      // X is seat 0 whichever player holds it, in line with the score, where the X chip comes
      // first.
      seatOf: (player) => (markOf(player) === "x" ? 0 : 1),
      medal: (player) => ({ className: "ttt-av", html: markGlyph(markOf(player)) }),
    },
  };
}

/** The face of a seat: what it plays with. */
export function markAvatar(state: TicTacToeState | null, seat: number): string {
  const glyph = markGlyph(markOfSeat(state, seat));
  return `<span class="qeb-avatar qeb-piece-avatar ttt-av">${glyph}</span>`;
}

/** The mark as an inline picture. */
function markGlyph(mark: Mark): string {
  const { light, color, deep } = MARK_COLORS[mark];
  // Each mark needs its own id: with a shared one, an X and an O on the same page would refer to
  // the same gradient.
  const gradient = `ttt-${mark}-grad`;
  // Halving the index puts the three tones at offsets 0, 0.5 and 1.
  const stops = [light, color, deep].map(
    (tone, stop) => `<stop offset="${stop / 2}" stop-color="${tone}"/>`,
  );
  return (
    `<svg class="ttt-mark-svg ttt-mark-svg--${mark}" viewBox="0 0 100 100" fill="none" stroke-width="15" ` +
    `stroke-linecap="round" style="filter:drop-shadow(0 3px 3px rgb(0 0 0/.35))" aria-hidden="true">` +
    `<linearGradient id="${gradient}" gradientUnits="userSpaceOnUse" x1="28" y1="28" x2="72" y2="72">` +
    `${stops.join("")}</linearGradient>${GLYPH_STROKES[mark](`url(#${gradient})`)}</svg>`
  );
}

/**
 * These return bare shapes, which inherit the round caps, the missing fill and, unless they set
 * their own, the stroke width from the `<svg>`.
 */
const GLYPH_STROKES: Record<Mark, (paint: string) => string> = {
  x: (paint) =>
    `<path class="ttt-stroke ttt-stroke--1" stroke="${paint}" d="M28 28 72 72"/>` +
    `<path class="ttt-stroke ttt-stroke--2" stroke="${paint}" d="M72 28 28 72"/>`,
  o: (paint) =>
    `<circle class="ttt-stroke ttt-stroke--ring" stroke="${paint}" cx="50" cy="50" r="26"/>` +
    `<path stroke="#fff" stroke-opacity=".5" stroke-width="4" d="M54 22A28 28 0 0 1 76 40"/>`,
};
