import { openRandomStream } from "@/runtime/random";
import { gridOf } from "./board";
import rules from "./rules";
import type { SudokuState } from "./state";

/** A solved grid; test positions leave out some of its cells. */
export const SOLUTION =
  "534678912672195348198342567859761423426853791713924856961537284287419635345286179";

export const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** The solved grid without these cells, each given as row and column digits. */
export function gridWithout(...cells: string[]) {
  const digits = [...SOLUTION].map((digit, index) => {
    const name = `${Math.floor(index / 9)}${index % 9}`;
    return cells.includes(name) ? null : Number(digit);
  });
  return gridOf(digits);
}

/** A test state in which player 1 can fill these cells. */
export function position(cells: string[], changes: Partial<SudokuState> = {}): SudokuState {
  const fresh = rules.initialState([1, 2], {}, random);
  const state = { ...fresh, turn: 1, board: gridWithout(...cells), ...changes };
  return rules.readState(state)!;
}
