/*
 * Checks the search on a small heap game whose lost positions are the multiples of 4, so the right
 * moves can be worked out by hand. `evaluate` gives 0, so a heap game's moves differ only through
 * empty heaps that the search reaches. Two tests replace `scoreMove` to use up nodes or time at an
 * exact candidate.
 */
import { describe, expect, it } from "vitest";
import { createBudget } from "./budget";
import { createSearch, type SearchSpec } from "./search";

/** Players take 1 to 3 from a heap in turn; a player who faces an empty heap has lost. */
const heapGame: SearchSpec<number, number> = {
  moves: (heap) => [1, 2, 3].filter((take) => take <= heap),
  child: (heap, take) => heap - take,
  evaluate: () => 0,
};
const plenty = () => createBudget(1000, 1e6, () => 0);

describe("search", () => {
  it("finds the winning move", () => {
    const search = createSearch(heapGame, plenty());
    expect(search.iterativeBestMove(7, [1, 2, 3], 8)).toBe(3);
    expect(search.iterativeBestMove(6, [1, 2, 3], 8)).toBe(2);
    // A heap of 4 is lost whatever the move, so the first move is kept.
    expect(search.bestMove(4, [1, 2, 3], 8)).toBe(1);
    // With a depth limit of 0 no candidate is scored, so the first is returned although 3 wins.
    expect(search.iterativeBestMove(7, [1, 2, 3], 0)).toBe(1);
  });

  it("a side without moves has lost, even at depth 0", () => {
    const { negamax } = createSearch(heapGame, plenty());
    // The remaining depth is subtracted, so a loss found nearer the root scores worse than a later
    // one.
    expect([0, 3].map((depth) => negamax(0, depth, -4e6, 4e6))).toEqual([-1_000_000, -1_000_003]);
  });

  it("`cutoff` can end a node before its moves are generated", () => {
    const moves = () => {
      throw new Error("not needed");
    };
    const { negamax } = createSearch({ ...heapGame, moves, cutoff: () => 42 }, plenty());
    expect(negamax(5, 3, -4e6, 4e6)).toBe(42);
  });

  it("keeps the result of the last completed depth", () => {
    // Depths 1 and 2 prefer "early"; depth 3 has found "late" when the budget runs out.
    let spent = false;
    const budget = { ...plenty(), spend: () => spent, expired: () => spent };
    const scores: Record<string, number> = { early: 1, late: 9, last: 20 };
    const search = createSearch<string, string>(
      {
        moves: () => [],
        child: (_, move) => move,
        evaluate: () => 0,
        scoreMove(_, move, depth) {
          // `bestMove` drops the 20 and returns "late", which `iterativeBestMove` then discards
          // because the budget has expired.
          if (depth === 3 && move === "last") spent = true;
          return depth === 3 ? scores[move]! : -scores[move]!;
        },
      },
      budget,
    );
    expect(search.iterativeBestMove("root", ["late", "early", "last"], 9)).toBe("early");
  });

  it("doesn't start a depth that it has no time for", () => {
    let time = 0;
    const depths: number[] = [];
    const search = createSearch(
      {
        ...heapGame,
        scoreMove(_, _move, depth) {
          depths.push(depth);
          // Leaves 20 of 100 ms, below the 25 ms that depth 2 needs to start, though the budget
          // hasn't expired.
          time = 80;
          return 0;
        },
      },
      createBudget(100, 1e6, () => time),
    );
    search.iterativeBestMove(5, [1], 4);
    expect(depths).toEqual([1]);
  });
});
