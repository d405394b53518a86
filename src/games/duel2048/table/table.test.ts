// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Direction } from "@/runtime/grid/directions";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";

import rules from "../rules";
import type { Duel2048State } from "../state";
import { Duel2048Module } from "./table";

/**
 * The fixed seed gives the same random tiles in each run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const START = Date.UTC(2025, 0, 1);
const phases = rules.timedPhases!;
/**
 * The countdown begins 3000 ms before START, so advancing the phase at START below gives a running
 * race.
 */
const starting = phases.initializeClock(rules.initialState([1, 2], {}, random), START - 3000);
/**
 * Known boards replace the random ones. Both players hold 2, 2 in the top left corner, so a slide
 * to the right has a result that can be written down: 0, 0, 0, 4 with one merge.
 */
const fresh = {
  ...phases.advancePhase(starting, START, random),
  secret: { 1: row(2, 2), 2: row(2, 2) },
};

function row(...tiles: number[]): number[] {
  return Array.from({ length: 16 }, (_, cell) => tiles[cell] ?? 0);
}

/**
 * Applies a slide by the rules alone, past the table. The tests use it to make the states that a
 * referee would send.
 */
const slide = (state: Duel2048State, player: number, direction: Direction) =>
  rules.applyMove(state, player, { type: "slide", direction, serverTimeMs: START }, random);
const mine = (state: Duel2048State) => rules.forPlayer!(state, 1);

beforeEach(() => {
  // The clock stands 10 ms into the race. Only the date and the timeouts are faked, so promises
  // still settle by themselves.
  vi.useFakeTimers({ now: START + 10, toFake: ["Date", "setTimeout", "clearTimeout"] });
});
afterEach(() => void vi.useRealTimers());

async function openTable(options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new Duel2048Module(), options);
  const sent: unknown[] = [];
  const { host } = play;
  const { sendIntent } = host;
  // Records each direction that leaves the table and then passes the intent on, so that a test can
  // still settle it through answers.
  host.sendIntent = (intent, seq) => {
    sent.push(intent.direction);
    return sendIntent(intent, seq);
  };
  const press = (direction: Direction) => play.table.els[direction]!.click();
  const queued = () =>
    play.table.els.controls!.querySelector<HTMLElement>('[data-queued="true"]')?.dataset.direction;
  return {
    ...play,
    sent,
    press,
    queued,
    scene: play.scene as Record<string, ReturnType<typeof vi.fn>>,
  };
}

it("shows a slide at once, queues only the latest next one, and sends it after the first is confirmed", async () => {
  const { table, scene, deliver, press, sent, queued, answers } = await openTable();
  deliver(mine(fresh));
  press("right");
  expect(scene.preview).toHaveBeenCalledWith(row(2, 2), row(0, 0, 0, 4), "right", 1);
  // The first slide is unconfirmed, so both presses only fill the queue, and left replaces down.
  press("down");
  press("left");
  expect([sent, queued()]).toEqual([["right"], "left"]);

  // The state is pushed long before the slide's answer arrives.
  const once = slide(fresh, 1, "right");
  scene.applyState!.mockClear();
  deliver(mine(once));
  expect(scene.applyState).toHaveBeenCalledOnce();
  // The confirming state alone releases the queued slide. It doesn't wait for the answer to the
  // first one.
  expect([sent, queued()]).toEqual([["right", "left"], undefined]);
  deliver(mine(once), { answers: 1 });
  // This late answer belongs to the first slide. It must neither send left again nor end the wait
  // for left.
  answers[0]!.resolve("accepted");
  await vi.advanceTimersByTimeAsync(0);
  expect([sent, table.isSending, table.state]).toEqual([["right", "left"], true, mine(once)]);
});

it("keeps the animated slide during other updates, and the board if a state has none", async () => {
  const { table, scene, deliver, press } = await openTable();
  deliver(mine(fresh));
  press("right");
  scene.applyState!.mockClear();
  const rivals = slide(fresh, 2, "left");
  deliver(mine(rivals));
  // The public state already counts the player's slide but has no private board, so it can't
  // confirm the preview.
  deliver(rules.forPublic!(slide(rivals, 1, "right")));
  expect(scene.applyState).not.toHaveBeenCalled();
  expect(table.els.move1!.textContent).toBe("ui.moves");
  expect(table.state).toMatchObject({ privateBoard: row(2, 2), racers: { 1: { moves: 1 } } });

  // The move count is the same as in the public state before. The table must still treat this
  // state as a move, because it confirms the preview.
  const both = mine(slide(rivals, 1, "right"));
  deliver(both);
  expect(scene.applyState).toHaveBeenCalledWith(both, true, undefined);
});

it.each(["refused", "uncertain"] as const)("reverts a slide that is %s", async (answer) => {
  const { scene, deliver, press, sent, answers, table } = await openTable();
  deliver(mine(fresh));
  press("right");
  press("down");
  answers[0]!.resolve(answer);
  await vi.waitFor(() => expect(scene.clearPending).toHaveBeenCalled());
  // The queued down is dropped with the slide it was waiting for.
  expect(sent).toEqual(["right"]);
  expect(table.isSending).toBe(false);
  // Up can't move tiles that are already in the top row. The nudge shows that the old board is
  // back and that nothing is being sent.
  press("up");
  expect(scene.nudge).toHaveBeenCalledWith("up");
  press("down");
  expect(sent).toEqual(["right", "down"]);
});

it("doesn't ask the player to repeat a slide before its result is known", async () => {
  // This resync never settles, so the result stays unknown until a state arrives.
  const { deliver, press, sent, table } = await openTable({ resync: () => new Promise(() => {}) });
  deliver(mine(fresh));
  press("right");
  await vi.advanceTimersByTimeAsync(5000);
  expect(table.els.toast!.textContent).toBe("");
  expect(table.isDelayed).toBe(true);
  deliver(mine(slide(fresh, 1, "right")));
  expect([sent, table.isDelayed]).toEqual([["right"], false]);
});

it("handles the arrow keys wherever the focus is, but leaves the browser its shortcuts", async () => {
  const { deliver, sent } = await openTable();
  deliver(mine(fresh));
  // The event starts at the body, outside the board, and bubbles up to the document, where the
  // table listens.
  const press = (key: string, altKey = false) =>
    document.body.dispatchEvent(new KeyboardEvent("keydown", { key, altKey, bubbles: true }));
  press("ArrowLeft", true);
  press("ArrowRight");
  expect(sent).toEqual(["right"]);
});

it("accepts no slide during the countdown, after the end, or from spectators", async () => {
  const { deliver, press, sent, table } = await openTable();
  deliver(mine(starting));
  press("right");
  deliver(mine(fresh));
  // The closing time itself already counts as too late, even though the state still says race.
  vi.setSystemTime(fresh.clock!.closesAtMs);
  press("right");
  expect(sent).toEqual([]);
  expect(table.presentation().status(mine(fresh))!.text).toBe("ui.closing");

  const watching = await openTable({ me: { spectating: true, myPlayerId: null } });
  watching.deliver(rules.forPublic!(fresh));
  watching.press("right");
  expect(watching.sent).toEqual([]);
});
