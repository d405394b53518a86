// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { describeBoard } from "./presentation";
import { HexModule } from "./table";

/**
 * Mounts the module without an engine and delivers the drawn position with red on turn. `sent` and
 * `status` are functions, so each call reads the host calls and the state of that moment.
 */
async function open(rows: string) {
  const play = await mountWithoutEngine(new HexModule());
  play.deliver(position(rows));
  const sent = () => play.hostCalls.filter(([what]) => what === "intent").length;
  const status = () => play.table.presentation().status(play.table.state!)?.text;
  return { ...play, sent, status };
}

it("the first touch selects a cell, the second places; taken cells can't be selected", async () => {
  const { table, sent, status } = await open("B");
  table.onCellAim({ row: 2, col: 2 });
  expect([status(), sent()]).toEqual(["ui.confirmHint", 0]);
  // The stone of "B" lies here. `onCellAim` returns before it changes the aim, so the earlier
  // selection must survive.
  table.onCellAim({ row: 0, col: 0 });
  expect(table.els.toast?.textContent).toBe("errors.cell_occupied");
  expect(table.hintsFor(table.state!).hover).toEqual({ row: 2, col: 2 });
  table.onCellTap({ row: 2, col: 2 });
  expect([sent(), table.isAimed]).toEqual([1, false]);
});

it("shows no missing stones after the end", async () => {
  const { table } = await open("BBBBBBBBBB.");
  const won = { ...table.state!, phase: "finished", endReason: "connected", winner: 2 } as const;
  expect(describeBoard(table, won)).toBe("ui.standings؛ \u2068Omid\u2069؛ ui.connected");
});

it("warns if the rival needs only one stone, unless the player can win first", async () => {
  // Row 5 holds blue stones in columns 0 to 9, so one at column 10 would join left and right.
  const blue = "..... ..... ..... ..... ..... BBBBBBBBBB.";
  expect((await open(blue)).status()).toBe("ui.threat");
  // Red fills column 9 except in row 5, so a stone there joins top and bottom.
  const both = `.........R .........R .........R .........R .........R BBBBBBBBB.. ${".........R ".repeat(5)}`;
  expect((await open(both.trim())).status()).toBe("ui.connectNow");
});
