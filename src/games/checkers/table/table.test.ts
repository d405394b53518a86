// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { CheckersModule } from "./table";

/** Red must jump twice, from b2 over c3 and e5. */
const CHAIN = position(".w...... ........ ........ ....w... ........ ..w..... .r...... ......r.");

it("asks for another jump only if there is a choice", async () => {
  const { table, deliver } = await mountWithoutEngine(new CheckersModule());
  deliver(CHAIN);
  const status = () => table.presentation().status(table.state!)?.text;
  table.onSquareTap({ row: 6, col: 1 });
  table.onSquareTap({ row: 4, col: 3 });
  expect([table.pending, status()]).toEqual([true, "ui.mustCapture"]);
});

it("announces a new king although the same state arrives twice", async () => {
  const { table, deliver } = await mountWithoutEngine(new CheckersModule());
  deliver(CHAIN);
  const path = [{ row: 0, col: 1 }];
  const lastMove = { player: 1, from: { row: 1, col: 0 }, path, captures: [], promoted: true };
  const crowned = { ...CHAIN, turn: 2, moveSeq: CHAIN.moveSeq + 1, lastMove };
  // Online, it comes as the answer to the move and over the live channel.
  for (const state of [crowned, { ...crowned }]) deliver(state);
  expect(table.presentation().status(table.state!)?.text).toBe("ui.crownedYou");
});
