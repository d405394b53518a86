import { openRandomStream } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import rules, { type OthelloState } from "./rules";

/**
 * A test position, written row by row from the top; missing cells are empty. Black (B) is player 1
 * and moves next by default.
 */
export function position(rows: string, changes: Partial<OthelloState> = {}): OthelloState {
  const discs: Record<string, PlayerId> = { B: 1, W: 2 };
  const drawn = rows.split(" ");
  const board = Array.from({ length: 8 }, (_, row) =>
    Array.from({ length: 8 }, (_, col) => discs[drawn[row]?.[col] ?? ""] ?? null),
  );
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, blackSeat: 0, turn: 1, board, ...changes })!;
}
