import { openRandomStream } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import { CELLS } from "./board";
import rules, { type TowersState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * A test position with one character per cell, row by row from the top; missing cells are empty. 1
 * to 3 are towers of player 1, who connects left and right and moves next; a to c are those of
 * player 2, who connects top and bottom.
 */
export function position(rows: string, changes: Partial<TowersState> = {}): TowersState {
  const drawn = rows.split(" ");
  const board = CELLS.flatMap(({ q, r }) => {
    const first = Math.max(-3, -r - 3);
    const floors = "123".indexOf(drawn[r + 3]?.[q - first] || "-") + 1;
    const rivals = "abc".indexOf(drawn[r + 3]?.[q - first] || "-") + 1;
    const owner: PlayerId = floors > 0 ? 1 : 2;
    return floors + rivals === 0 ? [] : [{ q, r, owner, height: floors + rivals }];
  });
  const fresh = rules.initialState([1, 2], {}, random);
  const state = rules.readState({ ...fresh, openingSeat: 0, turn: 1, board, ...changes });
  if (!state) throw new Error(`No running game: ${rows}`);
  return state;
}
