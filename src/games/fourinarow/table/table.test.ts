// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { FourInARowModule } from "./table";

/**
 * Delivers the position before returning, so a test starts with a state already in place.
 */
async function open(drops: string) {
  const play = await mountWithoutEngine(new FourInARowModule());
  play.deliver(position(drops));
  return play;
}

it("sends a pressed column, and explains why a full one can't be used", async () => {
  // Six drops fill column 0 with alternating colours, so nobody has won and player 1 is on turn
  // again.
  const { table, scene, hostCalls } = await open("000000");
  const button = (column: number) => table.targets?.buttonAt(0, column);
  expect(button(0)?.getAttribute("aria-disabled")).toBe("true");
  // A full column still reacts to a press: it shows the error but sends nothing.
  button(0)?.click();
  expect(table.els.toast?.textContent).toBe("errors.column_full");
  expect(hostCalls.some(([what]) => what === "intent")).toBe(false);
  button(4)?.click();
  expect(hostCalls).toContainEqual(["intent", "drop", 1]);
  expect(scene.showPending?.mock.calls).toEqual([[4]]);
});

it("shows each seat in its random colour", async () => {
  const { table, deliver } = await open("");
  // `open` has delivered a state with `redSeat` 0, so the colours below must follow the newer one.
  deliver(position("", { redSeat: 1, turn: 2 }));
  const { seatColors, seats } = table.presentation();
  expect(seatColors).toEqual(["#ffd65a", "#ff5c6c"]);
  expect(seats(table.state!)[1]?.mark).toEqual({ kind: "disc", color: "#ff5c6c" });
});
