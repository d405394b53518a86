import { openRandomStream } from "@/runtime/random";
import type { Board, Piece } from "./board";
import rules, { type CheckersState } from "./rules";

/** Rows from the top, separated by spaces; missing cells are empty. */
export function drawn(rows: string): Board {
  const lines = rows.split(" ");
  return Array.from({ length: 8 }, (_, row) =>
    Array.from({ length: 8 }, (_, col) => {
      const cell = lines[row]?.[col] ?? ".";
      return cell === "." ? null : (cell as Piece);
    }),
  );
}

/** Player 1 is red and on turn by default. */
export function position(rows: string, changes: Partial<CheckersState> = {}): CheckersState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, redSeat: 0, turn: 1, board: drawn(rows), ...changes })!;
}
