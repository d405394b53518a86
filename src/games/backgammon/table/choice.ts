import type { BackgammonMove, BarOrPoint, OffOrPoint } from "../board";

/** Points (or the bar) with a checker that may move, without duplicates. */
export function originsOf(moves: readonly BackgammonMove[]): BarOrPoint[] {
  return inOrder(moves.map(({ from }) => from));
}

export function goalsOf(moves: readonly BackgammonMove[], from: BarOrPoint | null): OffOrPoint[] {
  return inOrder(moves.filter((move) => move.from === from).map(({ to }) => to));
}

/** Without duplicates: points in ascending order, then "bar" or "off". */
function inOrder<Place extends BarOrPoint | OffOrPoint>(places: readonly Place[]): Place[] {
  const rank = (place: Place) => (typeof place === "number" ? place : Infinity);
  return [...new Set(places)].sort((a, b) => (rank(a) < rank(b) ? -1 : 1));
}

/** When both dice bear the checker off, the lower one is used. */
export function pickMove(
  moves: readonly BackgammonMove[],
  from: BarOrPoint | null,
  to: BarOrPoint | OffOrPoint,
): BackgammonMove | null {
  const fitting = moves.filter((move) => move.from === from && move.to === to);
  return fitting.sort((a, b) => a.die - b.die)[0] ?? null;
}

/** True while a checker on the bar has to enter first. */
export function mustEnter(moves: readonly BackgammonMove[]): boolean {
  return moves.length > 0 && moves.every(({ from }) => from === "bar");
}
