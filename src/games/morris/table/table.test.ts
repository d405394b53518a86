// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { MorrisModule } from "./table";

it("a press that leaves its point plays nothing, and picks up only a man that can move", async () => {
  const { table, deliver, hostCalls } = await mountWithoutEngine(new MorrisModule());
  // White's man on 0 is blocked.
  deliver(position([0, 4, 10, 22], [1, 9, 13, 20]));
  table.onPointTap(4);
  // Point 3 is empty, 0 is blocked and 13 is black's, while 4 and 10 hold white men with a free
  // neighbour.
  expect([3, 0, 13, 4, 10].map((point) => table.onPick(point))).toEqual([
    false,
    false,
    false,
    true,
    true,
  ]);
  // Tapping and picking up merely select, so no intent may have reached the host.
  expect(hostCalls.filter(([what]) => what === "intent")).toEqual([]);
});
