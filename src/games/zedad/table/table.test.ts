// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { fetchLateModules } from "@/core/defer/lateModule";
import { lateLayers } from "@/runtime/table/layers";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import type { ZedadState } from "../rules";
import { position } from "../testPosition";
import { ZedadModule } from "./table";

/** The only open canal leads down, so a straight tile fits only vertically. */
const DOWNWARDS = `
  .......
  .......
  ...┌┐..
  ..┏┼┘..
  .......
  .......
  .......`;

/**
 * Mounts the table on the test position and returns it with helpers for pressing and reading.
 * `changes` overrides single fields of the state; a spectator has no player id.
 */
async function open(changes?: Partial<ZedadState>, spectating = false) {
  const play = await mountWithoutEngine(new ZedadModule(), {
    me: spectating ? { spectating, myPlayerId: null } : {},
  });
  const { table, hostCalls } = play;
  play.deliver(position(DOWNWARDS, changes));
  // Clicks the elements in the given order, so each press goes through the table's own click
  // handling. An unknown name throws and fails the test.
  const press = (...names: string[]) => {
    for (const name of names) table.els[name]!.click();
  };
  return {
    ...play,
    press,
    status: () => table.presentation().status(table.state!),
    // Other host calls are ignored, so this is the number of intents sent.
    sent: () => hostCalls.filter(([what]) => what === "intent").length,
    isLocked: () => table.els.rotate!.hasAttribute("disabled"),
  };
}

it("rotates the tile in hand, and keeps the rotation for the next one if possible", async () => {
  const { table, press } = await open();
  press("tile-curve", "rotate", "rotate", "rotate");
  expect(table.selection).toEqual({ tile: "curve", rotation: 3 });
  // A straight tile has two distinct rotations, so 3 becomes 3 % 2 = 1; one more turn gives (1 +
  // 1) % 2 = 0.
  press("tile-straight");
  expect(table.selection).toEqual({ tile: "straight", rotation: 1 });
  press("rotate");
  expect(table.selection).toEqual({ tile: "straight", rotation: 0 });
});

it("sends a tile that fits once, and shows it until the response", async () => {
  const { table, sent, status, isLocked } = await open();
  const cell = { row: 4, col: 3 };
  table.onCellTap(cell);
  // This tap comes before any response, so it must not send a second intent.
  table.onCellTap(cell);
  expect([sent(), status()?.text]).toEqual([1, "ui.placing"]);
  // The dock need not be repainted yet when the tap returns, so the test waits for the lock.
  await vi.waitFor(() => expect(isLocked()).toBe(true));
  const placing = { ...cell, tile: "straight", rotation: 0 };
  expect(table.hintsFor(table.state!)).toMatchObject({ interactive: false, placing });
});

// The cells are the spring, the free cell below it, and a row past the last one, which is 6.
// Together they reach the three refusals in `onCellTap`.
it.each([
  [{ row: 3, col: 3 }, "errors.cell_occupied"],
  [{ row: 4, col: 3 }, "errors.illegal_connection"],
  [{ row: 7, col: 3 }, "errors.out_of_bounds"],
])("explains why the tile can't be placed at %j", async (cell, reason) => {
  const { table, press, sent, status } = await open();
  // Rotation 1 lays the straight tile horizontally, with a closed side towards the open canal
  // above row 4, column 3.
  press("rotate");
  expect(status()).toEqual({ tone: "alert", text: "ui.noFit" });
  table.onCellTap(cell);
  expect([table.els.toast?.textContent, sent()]).toEqual([reason, 0]);
});

it("spectators see who is building, but can't place tiles", async () => {
  const { table, status, isLocked } = await open({}, true);
  expect([status()?.text, isLocked()]).toEqual(["ui.watchingHint", true]);
  expect(table.hintsFor(table.state!).interactive).toBe(false);
  table.onCellTap({ row: 4, col: 3 });
  expect(table.els.toast?.textContent).toBe("errors.not_in_match");
});

it("the rules contain one lesson, even if the code for dialogs loads last", async () => {
  const { table } = await open();
  const layers = lateLayers.get()!;
  // Holds the callbacks instead of running them, so both requests for the rules are still waiting
  // when the other modules have loaded.
  const waiting: ((loaded: typeof layers) => void)[] = [];
  const loading = vi.spyOn(lateLayers, "use").mockImplementation((use) => void waiting.push(use));
  table.runAction("rules");
  table.runAction("rules");
  await fetchLateModules();
  loading.mockRestore();
  // With the real `use` restored, the held callbacks run one after the other; the second must find
  // the first one's lesson and add nothing.
  for (const use of waiting) use(layers);
  expect(table.els.sheet!.querySelectorAll(".zedad-lesson")).toHaveLength(1);
});
