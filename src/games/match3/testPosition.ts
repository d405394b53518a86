import { openRandomStream } from "@/runtime/random";
import rules from "./rules";
import type { Match3State } from "./state";

/** For tests. Takes seven rows of kinds; a dot keeps the gem of a board without legal swaps. */
export function boardOf(...rows: string[]): number[] {
  return Array.from({ length: 49 }, (_, cell) => {
    const [row, col] = [Math.floor(cell / 7), cell % 7];
    const kind = rows[row]?.[col] ?? ".";
    return kind === "." ? (row + col) % 6 : Number(kind);
  });
}

/** Player 1 is to move unless `changes` says otherwise. */
export function position(board: number[], changes: Partial<Match3State> = {}): Match3State {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, openingSeat: 0, turn: 1, board, ...changes })!;
}
