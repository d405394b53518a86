import type { BackgammonMove, BarOrPoint, OffOrPoint } from "../board";

/** The places whose checkers may move, each once. */
export function originsOf(moves: readonly BackgammonMove[]): BarOrPoint[] {
  return inOrder(moves.map(({ from }) => from));
}

/** Where the checker of this place may go. */
export function goalsOf(moves: readonly BackgammonMove[], from: BarOrPoint | null): OffOrPoint[] {
  return inOrder(moves.filter((move) => move.from === from).map(({ to }) => to));
}

/** Each place once: the points by their numbers, behind them what is none. */
function inOrder<Place extends BarOrPoint | OffOrPoint>(places: readonly Place[]): Place[] {
  const rank = (place: Place) => (typeof place === "number" ? place : Infinity);
  return [...new Set(places)].sort((a, b) => (rank(a) < rank(b) ? -1 : 1));
}

/** The move between two places. Only out of the last points do both dice lead: the lower one is spent. */
export function pickMove(
  moves: readonly BackgammonMove[],
  from: BarOrPoint | null,
  to: BarOrPoint | OffOrPoint,
): BackgammonMove | null {
  const fitting = moves.filter((move) => move.from === from && move.to === to);
  return fitting.sort((a, b) => a.die - b.die)[0] ?? null;
}

/** Nothing else moves while a checker waits on the bar. */
export function mustEnter(moves: readonly BackgammonMove[]): boolean {
  return moves.length > 0 && moves.every(({ from }) => from === "bar");
}
