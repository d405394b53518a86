import { openRandomStream } from "@/runtime/random";
import { CELLS, type Cell } from "./board";
import rules from "./rules";
import type { MinesweeperState } from "./state";

/** A test minefield: eight mines in the top row and two in the second one. */
export const FIELD: readonly Cell[] = [0, 1, 2, 3, 4, 5, 6, 7, 9, 17];

export const SAFE: readonly Cell[] = CELLS.filter((cell) => !FIELD.includes(cell));

/** A test race on `FIELD`; both players have opened these cells. */
export function race({ open }: { open?: readonly Cell[] } = {}): MinesweeperState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const state = rules.initialState([1, 2], {}, random);
  const secret = Object.fromEntries(
    state.players.map((player) => {
      const own = state.secret[player]!;
      return [player, { ...own, revealed: [...(open ?? own.revealed)] }];
    }),
  );
  return rules.readState({
    ...state,
    secret,
    phase: "race",
    minefield: [...FIELD],
    ready: { 1: true, 2: true },
  })!;
}
