// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { position } from "../testPosition";
import { TowersModule } from "./table";

/**
 * Mounts the table, delivers the position drawn in rows, and adds two readers. Both look up their
 * value when called, so one opened table can be checked before and after a tap: sent counts the
 * host calls whose first entry is "intent", and status reads the current status line.
 */
async function open(rows: string) {
  const play = await mountWithoutEngine(new TowersModule());
  play.deliver(position(rows));
  const sent = () => play.hostCalls.filter(([what]) => what === "intent").length;
  const status = () => play.table.presentation().status(play.table.state!)?.text;
  return { ...play, sent, status };
}

// Player 1 moves. The rival tower at -1,0 has two floors and the only friendly tower beside it, at
// -2,0, has one, so capture fails. 1,0 already has three floors, and 0,2 touches no tower of
// player 1. The last tap, on -2,0, is a legal build and proves that the count can rise.
it("explains why a block can't be placed, without sending it", async () => {
  const { table, sent } = await open(".a.. ..... .....1 .1b.3.. 1..... ..... ..a.");
  const refusals = {
    "-1,0": "capture_unsupported",
    "1,0": "tower_complete",
    "0,2": "expansion_disconnected",
  };
  for (const [cell, refusal] of Object.entries(refusals)) {
    const [q, r] = cell.split(",").map(Number);
    table.onCellTap({ q: q!, r: r! });
    expect(table.els.toast?.textContent).toBe(`errors.${refusal}`);
  }
  expect(sent()).toBe(0);
  table.onCellTap({ q: -2, r: 0 });
  expect(sent()).toBe(1);
});

it("names the cells by row from the top, and handles presses of their buttons", async () => {
  const { table } = await open(".a.. ..... .....1 ....... 1..... ..... ..a.");
  const buttons = [...table.targets!.buttons.values()];
  expect(buttons).toHaveLength(37);
  const taps: string[] = [];
  // Replacing the method after mounting works because the target callback looks up onCellTap at
  // each press.
  table.onCellTap = ({ q, r }) => taps.push(`${q},${r}`);
  for (const button of buttons) button.click();
  expect(taps).toEqual(expect.arrayContaining(["-3,0", "3,-3", "0,0", "-3,3"]));
  expect(new Set(taps).size).toBe(37);
});

// The rival's chain comes down the left side to -3,2 and needs only the equally tall tower at
// -3,3, which it can capture. In the second position player 1 holds -2,0 to 3,0, so a block on
// -3,0 joins left and right.
it("warns if the rival needs only one block, unless the player can win first", async () => {
  const rival = "a... a.... a..... a...... a..... a....";
  expect((await open(`${rival} 1...`)).status()).toBe("ui.threat");
  expect((await open("a... a.... a..... .111111 a..... a.... 1...")).status()).toBe(
    "ui.connectNow",
  );
});
