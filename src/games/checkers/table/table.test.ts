// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { CheckersModule } from "./table";

/** Red must jump twice, from b2 over c3 and e5. */
const CHAIN = position(".w...... ........ ........ ....w... ........ ..w..... .r...... ......r.");

/** From c3 over d4 to e5, then a choice of c7 or g7. */
const FORK = position(".w...... ........ ...w.w.. ........ ...w.... ..r..... ........ r.....r.");

// Tapping d4 is enough: f6 is the only continuation, so the move is sent at once. The status then
// shows the general capture text, because a pending move counts as no selection there.
it("asks for another jump only if there is a choice", async () => {
  const { table, deliver } = await mountWithoutEngine(new CheckersModule());
  deliver(CHAIN);
  const status = () => table.presentation().status(table.state!)?.text;
  table.onSquareTap({ row: 6, col: 1 });
  table.onSquareTap({ row: 4, col: 3 });
  expect([table.pending, status()]).toEqual([true, "ui.mustCapture"]);
});

it("a press that leaves its square plays nothing, and picks up only a piece that can move", async () => {
  const { table, deliver, hostCalls } = await mountWithoutEngine(new CheckersModule());
  deliver(FORK);
  // These are c3, e5 and c7: the piece, its first landing and one of the two ways to go on.
  const [start, landing, end] = [
    { row: 5, col: 2 },
    { row: 3, col: 4 },
    { row: 1, col: 2 },
  ] as const;
  table.onSquareTap(start);
  // With c3 selected, e5 is a legal landing, yet pressing it must not play the jump. A press
  // before the first landing is judged as if nothing were selected.
  expect([landing, start].map((spot) => table.onPick(spot))).toEqual([false, true]);
  table.onSquareTap(landing);
  // After the first jump, the piece can be picked up only from e5, the last landing, and no longer
  // from c3.
  expect([start, end, landing].map((spot) => table.onPick(spot))).toEqual([false, false, true]);
  expect(hostCalls.filter(([what]) => what === "intent")).toEqual([]);
});

it("announces a new king although the same state arrives twice", async () => {
  const { table, deliver } = await mountWithoutEngine(new CheckersModule());
  deliver(CHAIN);
  const path = [{ row: 0, col: 1 }];
  const lastMove = { player: 1, from: { row: 1, col: 0 }, path, captures: [], promoted: true };
  // The raised `moveSeq` sets this state apart from the one delivered before; both deliveries
  // below share it.
  const crowned = { ...CHAIN, turn: 2, moveSeq: CHAIN.moveSeq + 1, lastMove };
  // Online, it comes as the answer to the move and over the live channel.
  for (const state of [crowned, { ...crowned }]) deliver(state);
  // The second delivery must not count as a change, since that would withdraw the announcement
  // made by the first.
  expect(table.presentation().status(table.state!)?.text).toBe("ui.crownedYou");
});
