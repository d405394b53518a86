// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from "vitest";
import type { GameHost } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import { anyMove } from "@/runtime/rules/testMoves";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import { piecesWithoutRoom } from "./selection";
import { CornersModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = { ...rules.initialState([1, 2], {}, random), turn: 1, openingSeat: 0 };
const opening = rules.readState(fresh)!;

async function open(host?: Partial<GameHost>) {
  const play = await mountWithoutEngine(new CornersModule(), host);
  play.deliver(opening);
  const sent = () => play.hostCalls.filter(([what]) => what === "intent").length;
  return { ...play, sent };
}

it("the first tap previews, the second places; a refused piece returns to the hand", async () => {
  const { table, sent, answers } = await open();
  expect(table.onCellTap([4, 4])).toBe(false);
  expect([table.ghost?.fault, sent()]).toEqual([null, 0]);
  table.onCellTap([4, 5]);
  expect([table.ghost?.origin, sent()]).toEqual([[4, 5], 0]);
  expect(table.onCellTap([4, 5])).toBe(true);
  expect([table.ghost, sent()]).toEqual([null, 1]);
  answers[0]!.resolve("refused");
  await expect.poll(() => table.ghost?.origin).toEqual([4, 5]);
});

it("keeps the next preview when the table has been read after a piece got no answer", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { table } = await open({
    resync: () => new Promise((read) => setTimeout(() => read("unchanged"), 1000)),
  });
  table.onCellTap([4, 5]);
  table.onCellTap([4, 5]);
  await vi.advanceTimersByTimeAsync(4000);
  expect(table.ghost?.origin).toEqual([4, 5]);
  table.onCellTap([4, 4]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(table.ghost?.origin).toEqual([4, 4]);
});

it("explains why a piece doesn't fit only when the player tries to place it", async () => {
  const { table, sent } = await open();
  table.onCellTap([13, 13]);
  expect(table.els.toast?.textContent).toBe("");
  table.onCellTap([13, 13]);
  expect(table.els.toast?.textContent).toMatch(/^errors\./);
  expect(sent()).toBe(0);
});

it("rotates a piece around its square, and keeps the rotation for the next one", async () => {
  const { table } = await open();
  table.onCellTap([4, 4]);
  const before = String(table.ghost?.cells);
  table.els.rotate!.click();
  expect(table.ghost?.origin).toEqual([4, 4]);
  expect(String(table.ghost?.cells)).not.toBe(before);
  table.els.tray!.querySelector<HTMLElement>('[data-key="I5"]')!.click();
  expect(table.selection).toEqual({ piece: "I5", orientation: 1 });
});

it("starts a turn with a piece that fits, and keeps the others behind it after the move", async () => {
  const { random: chance } = openRandomStream({ algorithm: "xoshiro128**", words: [7, 5, 6, 7] });
  let state = opening;
  const stuckOf = ({ turn, players }: typeof state) =>
    piecesWithoutRoom(state, players.indexOf(turn!));
  // A position in which the first piece of the hand no longer fits, but another one does.
  const isLate = () => {
    const hand = state.remaining[state.players.indexOf(state.turn!)]!;
    const stuck = stuckOf(state);
    return stuck.has(hand[0]!) && stuck.size < hand.length;
  };
  while (!isLate()) {
    const move = anyMove(rules.legalActions(state, state.turn!), chance);
    state = rules.applyMove(state, state.turn!, move, chance);
  }
  const { table, deliver } = await mountWithoutEngine(new CornersModule(), {
    me: { myPlayerId: state.turn },
  });
  deliver(state);
  const stuck = stuckOf(state);
  expect(stuck.has(table.selection!.piece)).toBe(false);
  const pieces = () => {
    const tray = table.els.tray!.querySelectorAll<HTMLElement>("[data-key]");
    return Array.from(tray, ({ dataset }) => dataset.key);
  };
  const before = pieces();
  const marks = before.map((piece) => stuck.has(piece as never));
  expect(marks).toEqual([...marks].sort());
  const move = anyMove(rules.legalActions(state, state.turn!), chance);
  const next = rules.applyMove(state, state.turn!, move, chance);
  expect(next.turn).not.toBe(state.turn);
  deliver(next);
  expect(pieces()).toEqual(before.filter((piece) => piece !== next.lastMove!.piece));
});
