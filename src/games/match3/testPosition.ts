import { openRandomStream } from "@/runtime/random";
import rules from "./rules";
import type { Match3State } from "./state";

/** For tests: seven rows of kinds. A dot leaves the gem of a board on which nothing can be lined up. */
export function boardOf(...rows: string[]): number[] {
  return Array.from({ length: 49 }, (_, cell) => {
    const [row, col] = [Math.floor(cell / 7), cell % 7];
    const kind = rows[row]?.[col] ?? ".";
    return kind === "." ? (row + col) % 6 : Number(kind);
  });
}

/** Player 1 is on turn unless told otherwise. */
export function position(board: number[], changes: Partial<Match3State> = {}): Match3State {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, openingSeat: 0, turn: 1, board, ...changes })!;
}
