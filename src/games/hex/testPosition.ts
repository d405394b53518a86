import { openRandomStream } from "@/runtime/random";
import { type Seat, SIZE } from "./board";
import rules, { type HexState } from "./rules";

/**
 * R (red) connects top and bottom and is on turn, B (blue) connects left and right. Missing cells
 * are empty.
 */
export function position(rows: string, changes: Partial<HexState> = {}): HexState {
  const stones: Record<string, Seat> = { R: 0, B: 1 };
  const drawn = rows.split(" ");
  const board = Array.from({ length: SIZE }, (_, row) =>
    Array.from({ length: SIZE }, (_, col) => stones[drawn[row]?.[col] ?? ""] ?? null),
  );
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, openingSeat: 0, turn: 1, board, ...changes })!;
}
