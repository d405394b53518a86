import type { RulesRandom } from "@/runtime/random";
import { BOX, DIGITS, type Grid, gridOf, SIZE, SPOTS } from "./board";

/** Puzzles with 30 givens and exactly one solution, row by row. */
export const SUDOKU_PUZZLES: readonly string[] = [
  "..9..2.5..8.4.9...213..8..47....5.29..8..714..9....6..85.......13.89..6.....1.4..",
  ".2.57....7..4..32...8...51....1...53.6..34..1.73..9.6...6....8.2..9.51........435",
  "..5.....8..6..4....3.9..1.44.1.78..9.286.....57...1..6.9.382....5.1.698........4.",
  "29....1.8.....17.2.81..94.6..45.7......8..52......36...539....44.8.3........1..75",
  ".5.2..83...2.7.6.....4..2.18....2..5.79.6...8...84.....87....4....3..7.64..9.71.3",
  "6......43..21..9.51.4.53.6.9..2.54.8.......917..4...2.....4.3...483.7....1.....8.",
  ".7.4...3.68...12....483.7.6.9..5.3....7.9......6..2..5918.6.........4..97.5.1..6.",
  ".....8.3743..25.9.58...7.4..4.76..13.2.94....7.6..3..9....79......3....28.....9..",
  ".5..1..8.71.5.49...6..3.1..6....245..4.351...57.....1.8..7...4.....2..9...7.45...",
  "6.8.7..4..4.....12..1.....68...1.6.......31.41.389...7...7...68....3.4..35.64.9..",
  "12.34.697.7....4....4....1.....6.2.5...58.....9..3.84..49..8..37.59..1...6.4.....",
  "7..2..9.....71...2254..97.3....3..744.......68...5.1.......869..4......762..71..5",
];

/**
 * Transforms a random puzzle into an equivalent one by swapping digits, rows and columns. Don't
 * change the order of the random calls: seeded puzzles depend on it.
 */
export function dealPuzzle(random: RulesRandom): Grid {
  const puzzle = random.oneOf(SUDOKU_PUZZLES);
  const digits = random.shuffled(DIGITS);
  const rows = bandedOrder(random);
  const cols = bandedOrder(random);
  const isTurned = random.below(2) === 0;
  return gridOf(
    SPOTS.map(({ row, col }) => {
      const given = isTurned
        ? puzzle[rows[col]! * SIZE + cols[row]!]
        : puzzle[rows[row]! * SIZE + cols[col]!];
      return given === "." ? null : digits[Number(given) - 1]!;
    }),
  );
}

/** Shuffles the three bands, and the three lines within each band. */
function bandedOrder({ shuffled }: RulesRandom): number[] {
  const three = [0, 1, 2];
  return shuffled(three).flatMap((band) => shuffled(three).map((line) => band * BOX + line));
}
