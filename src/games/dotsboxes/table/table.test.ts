// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { lineOf, position } from "../testPosition";
import { DotsBoxesModule } from "./table";

it("counts the boxes of a chain, even while the next line is drawn", async () => {
  const { table, deliver } = await mountWithoutEngine(new DotsBoxesModule(), {
    t: (key, values) => `${key} ${JSON.stringify(values)}`,
  });
  const closing = (moveSeq: number, name: string, boxes: [number, number][]) =>
    position("", {
      moveSeq,
      chain: moveSeq,
      lastMove: { player: 1, ...lineOf(name) } as never,
      lastClosed: boxes.map(([row, col]) => ({ row, col })),
    });
  // Player 1 is on turn in both states and `chain` stays above 0, so the run grows from 1 box to
  // 2.
  const chain = [closing(1, "v01", [[0, 0]]), closing(2, "v02", [[0, 1]])];
  for (const state of chain) deliver(state);
  const countOf = (state = chain[1]!) => table.presentation().status(state)?.text;
  const expected = countOf();
  // Without this, a text that ignored the count would pass the last check too.
  expect(expected).not.toBe(countOf(chain[0]));
  // Closing nothing empties the run, so the older state's count must come from its own `moveSeq`.
  deliver(position("", { moveSeq: 3, chain: 0, turn: 2, lastClosed: [] }));
  expect(countOf()).toBe(expected);
});
