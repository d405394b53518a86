import { openRandomStream } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import rules, { type TicTacToeState } from "./rules";

/** A test position, written as five rows. X is player 1 and moves next by default. */
export function position(rows: string, changes: Partial<TicTacToeState> = {}): TicTacToeState {
  const marks: Record<string, PlayerId> = { X: 1, O: 2 };
  const board = rows.split(" ").map((row) => [...row].map((mark) => marks[mark] ?? null));
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, xSeat: 0, turn: 1, board, ...changes })!;
}
