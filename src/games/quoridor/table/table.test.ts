// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import type { WallSlot } from "../board";
import rules, { type QuoridorState } from "../rules";
import { QuoridorModule } from "./table";

function position(changes: Partial<QuoridorState> = {}): QuoridorState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  return rules.readState({ ...rules.initialState([1, 2], {}, random), turn: 1, ...changes })!;
}

async function open(changes?: Partial<QuoridorState>) {
  const play = await mountWithoutEngine(new QuoridorModule());
  play.deliver(position(changes));
  const { table } = play;
  const press = (name: string) => table.els[name]!.click();
  const hints = () => table.hintsFor(table.state!);
  return { ...play, press, hints, tip: () => table.els.tip!.textContent };
}

const wall = (row: number, col: number, orientation: "h" | "v"): WallSlot => ({
  row,
  col,
  orientation,
});

it("previews a wall across the rival's path, and sends it only after confirmation", async () => {
  const { press, hints, hostCalls } = await open({ pawns: [76, 8] });
  press("wall-mode");
  expect(hints().preview).toEqual(wall(0, 7, "h"));
  press("shift-right");
  press("shift-down");
  press("rotate");
  expect(hints().preview).toEqual(wall(1, 7, "v"));
  expect(hostCalls.some(([what]) => what === "intent")).toBe(false);
  press("confirm");
  expect(hostCalls).toContainEqual(["intent", "wall", 1]);
  expect(hints().inFlight).toEqual({ wall: wall(1, 7, "v") });
});

it("keeps the keyboard focus in the dock", async () => {
  const { table, press } = await open({ pawns: [76, 4] });
  const focused = () => (document.activeElement as HTMLElement).dataset.action;
  table.els["wall-mode"]!.focus();
  press("wall-mode");
  await expect.poll(focused).toBe("shift-left");
  table.els["move-mode"]!.focus();
  press("move-mode");
  await expect.poll(focused).toBe("step");
});

it("explains why a wall isn't allowed, without sending it", async () => {
  const { press, tip, table, hostCalls } = await open({
    walls: [wall(3, 4, "v")],
    reserves: [10, 9],
  });
  press("wall-mode");
  table.onWallTap(4, 4);
  expect(tip()).toBe("ui.wallReady");
  press("rotate");
  expect([tip(), table.els.confirm!.hasAttribute("disabled")]).toEqual(["ui.wallOverlaps", true]);
  press("confirm");
  expect(hostCalls.some(([what]) => what === "intent")).toBe(false);
});

it("announces a wall that costs three steps or more", async () => {
  const long = [wall(0, 3, "h"), wall(0, 1, "h"), wall(0, 5, "h")];
  for (const [walls, notice] of [
    [long, "ui.detour.yours"],
    [long.slice(0, 2), undefined],
  ] as const) {
    const { table, deliver } = await open({ pawns: [13, 67], turn: 2, walls: walls.slice(1) });
    const placed = { type: "wall", seat: 1, ...walls[0]! } as const;
    const next = { pawns: [13, 67], walls: [...walls], lastMove: placed, moveSeq: 1 };
    deliver(position(next));
    expect(table.els.fx?.textContent || undefined).toBe(notice);
  }
});

it.each([
  [{ type: "move", seat: 1, row: 1, col: 4 }, "ui.a11y.stepped"],
  [{ type: "wall", seat: 1, ...wall(3, 4, "v") }, "ui.a11y.built"],
] as const)("announces %j to screen reader users", async (lastMove, expected) => {
  const { table } = await open({ lastMove, moveSeq: 1 });
  expect(table.presentation().lastMove?.(table.state!)).toBe(expected);
});

it("describes the walls around a cell, and whether another one fits", async () => {
  const t = (key: string, values?: Record<string, unknown>) =>
    [key.replace("ui.a11y.", ""), values?.content].filter(Boolean).join(": ");
  const { table, deliver } = await mountWithoutEngine(new QuoridorModule(), { t });
  deliver(position({ walls: [wall(3, 4, "h")], reserves: [10, 9] }));
  const label = (row: number, col: number) =>
    table.targets!.buttonAt(row, col)!.getAttribute("aria-label");
  expect([label(3, 4), label(4, 5), label(3, 3)]).toEqual([
    expect.stringMatching(/^cell: empty.+walled\.below$/),
    expect.stringMatching(/^cell: empty.+walled\.above$/),
    "cell: empty",
  ]);
  table.els["wall-mode"]!.click();
  expect([label(3, 4), label(6, 6)]).toEqual([
    expect.stringMatching(/taken$/),
    expect.stringMatching(/free$/),
  ]);
});
