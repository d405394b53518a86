import { openRandomStream } from "@/runtime/random";
import { SPOTS, VARIANTS } from "./board";
import rules, { isWateredBy, type ZedadState } from "./rules";

/** One character per entry of `VARIANTS`, for player 1 and player 2. */
const LAID = ["│─└┌┐┘┴├┬┤", "┃━┗┏┓┛┻┣┳┫"];

/**
 * A test position, written as seven rows of canals; player 2's have thick lines, and ┼ is the
 * spring. Player 1 moves next by default.
 */
export function position(drawing: string, changes: Partial<ZedadState> = {}): ZedadState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  const board = fresh.board.map((cells) => [...cells]);
  const gardens = fresh.gardens.map((garden) => ({ ...garden }));
  const rows = drawing.trim().split(/\s+/);
  for (const { row, col } of SPOTS) {
    const sign = rows[row]![col]!;
    const owner = LAID.findIndex((signs) => signs.includes(sign)) + 1;
    if (owner === 0) continue;
    const variant = VARIANTS[LAID[owner - 1]!.indexOf(sign)]!;
    board[row]![col] = { ...variant, owner };
    const garden = gardens.find((each) => isWateredBy(each, { row, col, ...variant }));
    if (garden) garden.owner = owner;
  }
  const moveNumber = board.flat().filter((tile) => tile?.owner).length;
  const counts = { moveNumber, moveSeq: moveNumber };
  return rules.readState({ ...fresh, ...counts, turn: 1, board, gardens, ...changes })!;
}
