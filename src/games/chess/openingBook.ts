import { generateLegalMoves } from "./movegen";
import type { Move } from "./moves";
import { uciOf } from "./notation";
import { makeMove } from "./play";
import { type ChessPosition, parseFen, placementKey, START_FEN } from "./position";

/** Good openings. A move is played in proportion to the number of lines that contain it. */
export const OPENING_LINES = [
  "e2e4 e7e5 g1f3 b8c6 f1b5 a7a6",
  "e2e4 e7e5 g1f3 b8c6 f1c4 f8c5",
  "e2e4 e7e5 g1f3 b8c6 f1c4 g8f6",
  "e2e4 e7e5 g1f3 b8c6 d2d4 e5d4",
  "e2e4 e7e5 g1f3 g8f6 f3e5 d7d6",
  "e2e4 e7e5 b1c3 g8f6",
  "e2e4 c7c5 g1f3 d7d6 d2d4 c5d4",
  "e2e4 c7c5 g1f3 b8c6 d2d4 c5d4",
  "e2e4 c7c5 b1c3 b8c6 g2g3",
  "e2e4 e7e6 d2d4 d7d5 b1c3 g8f6",
  "e2e4 e7e6 d2d4 d7d5 e4e5 c7c5",
  "e2e4 c7c6 d2d4 d7d5 b1c3 d5e4",
  "d2d4 d7d5 c2c4 e7e6 b1c3 g8f6",
  "d2d4 d7d5 c2c4 c7c6 g1f3 g8f6",
  "d2d4 d7d5 g1f3 g8f6 e2e3",
  "d2d4 g8f6 c2c4 e7e6 b1c3 f8b4",
  "d2d4 g8f6 c2c4 g7g6 b1c3 f8g7",
  "d2d4 g8f6 g1f3 d7d5",
  "c2c4 e7e5 b1c3 g8f6",
  "c2c4 g8f6 b1c3 e7e6",
  "g1f3 d7d5 d2d4 g8f6",
  "g1f3 g8f6 c2c4 g7g6",
];

/** Position key → move → number of lines. */
type Book = Map<string, Map<string, number>>;

let book: Book | null = null;

/** Picks a random book move among the candidates, weighted by its lines; null outside the book. */
export function bookMove(
  position: ChessPosition,
  candidates: readonly Move[],
  random: () => number,
): Move | null {
  book ??= openingBook();
  const counts = book.get(bookKey(position));
  const known = candidates.flatMap((move) => {
    const count = counts?.get(uciOf(move));
    return count === undefined ? [] : [{ move, count }];
  });
  if (known.length === 0) return null;
  let left = random() * known.reduce((sum, { count }) => sum + count, 0);
  const drawn = known.find(({ count }) => {
    left -= count;
    return left < 0;
  });
  return (drawn ?? known.at(-1)!).move;
}

function openingBook(): Book {
  const positions: Book = new Map();
  for (const line of OPENING_LINES) {
    let position = parseFen(START_FEN);
    if (!position) throw new Error("the starting position does not parse");
    for (const text of line.split(" ")) {
      const move = generateLegalMoves(position).find((legal) => uciOf(legal) === text);
      if (move === undefined) throw new Error(`book line leaves the rules at ${text}: ${line}`);
      const key = bookKey(position);
      const counts = positions.get(key) ?? new Map<string, number>();
      positions.set(key, counts.set(text, (counts.get(text) ?? 0) + 1));
      position = makeMove(position, move);
    }
  }
  return positions;
}

/** Ignores castling rights, so that lines with the same position share their moves. */
function bookKey(position: ChessPosition): string {
  return placementKey(position).split(" ", 2).join(" ");
}
