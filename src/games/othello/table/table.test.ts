// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { OthelloModule } from "./table";

it("still tells a player about a skipped turn if the page was reloaded during it", async () => {
  const { table, deliver } = await mountWithoutEngine(new OthelloModule());
  const rows = "........ ..WB....";
  deliver(position(rows, { turn: 2, moveSeq: 7, lastPass: { player: 1 } }));
  deliver(position(rows, { turn: 1, moveSeq: 8 }));
  expect(table.presentation().status(table.state!)?.text).toContain("ui.skipped");
});
