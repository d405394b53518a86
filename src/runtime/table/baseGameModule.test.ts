// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { systemClock } from "@/core/clock";
import { afterPaint } from "@/core/defer/afterPaint";
import { lateModule } from "@/core/defer/lateModule";
import { closeTopLayer } from "@/core/layerStack";
import type { GameHost } from "../contract";
import type { GameState } from "../rules/state";
import { TestTable, tap, testHost } from "./testTable";

/** Enough for the next paint. */
const FRAME_MS = 20;

beforeEach(() => {
  // Only the listed functions follow the fake clock. `Date` and `performance` are among them, so a
  // deadline computed from the current time moves together with the timers. Promises stay real,
  // which is why most tests advance with the `Async` variant: it also lets promise callbacks run.
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "Date", "performance", "requestAnimationFrame"],
  });
});
// The document and the globals are shared by all tests here. A leftover table in the body or a
// stubbed `ResizeObserver` would otherwise reach the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

/**
 * Mounts a table and delivers a first state, so that whatever a test delivers next counts as a
 * change to a running game. Tests in which the first state itself matters call `mount` and
 * `deliver` themselves. `mount` must be awaited, because it loads a module first if the host's
 * `chrome` is not "platform".
 */
async function mounted(options: Parameters<typeof testHost>[0] = {}) {
  const table = new TestTable();
  const play = testHost(options);
  await table.mount(play.host);
  play.deliver();
  return { table, ...play };
}

/** For a race in which the state lists the players who have moved. */
const ownMoves = ({ chosen }: GameState & { chosen: number[] }, player: number) =>
  chosen.includes(player);

/**
 * Gives "" while the toast element exists but is empty, so tests compare with "" to prove that the
 * player was told nothing.
 */
const toast = (table: TestTable) => table.els.toast?.textContent;

it("an accepted move is settled once, by the state that answers it", async () => {
  const { table, hostCalls, answers, deliver } = await mounted();
  expect(table.send({ type: "move" })).toBe(true);
  expect(table.send({ type: "move" })).toBe(false);
  deliver({ moveSeq: 1 }, { answers: 1 });
  answers[0]!.resolve("accepted");
  // Runs past the 4 seconds after which an unanswered move is given up. If the state had not ended
  // that wait, the move would be taken back here and heard a second time.
  await vi.advanceTimersByTimeAsync(5000);
  expect(table.pending).toBe(false);
  expect(table.heard).toEqual([["settled", "accepted"]]);
  expect(hostCalls.filter(([what]) => what === "intent")).toEqual([["intent", "move", 1]]);
});

it("shows a refusal once, and unlocks before the response arrives", async () => {
  const { table, answers, raise } = await mounted();
  table.send({ type: "move" });
  // The event alone releases the lock and shows the reason, through `refuse`. The response that
  // follows may still settle the move, but must neither add a second toast nor count a second
  // input error.
  raise({ type: "illegal_move", payload: { key: "test.errors.taken" } });
  expect(table.pending).toBe(false);
  answers[0]!.resolve("refused");
  await vi.advanceTimersByTimeAsync(0);
  expect(table.heard).toEqual([["taken back"], ["settled", "refused"]]);
  expect(table.els.toast?.children).toHaveLength(1);
  expect(toast(table)).toBe("errors.taken");
  expect(table.inputErrors).toBe(1);
});

// The middle value replaces members of the host, and the last one is the outcome that the game
// hears with "uncertain". A `resync` that rejects and a host that has none both end as "failed".
it.each([
  ["reads the table again", {}, "unchanged"],
  ["says so when the re-read fails", { resync: () => Promise.reject(new Error()) }, "failed"],
  ["fails where nothing can be read again", { resync: undefined }, "failed"],
])(
  "unlocks after 4 seconds without a response, tells the player, and %s",
  async (_, members, outcome) => {
    const { table, answers, deliver } = await mounted(members);
    // `guardTap` would refuse a state without a player on turn, but `send` doesn't ask it, so the
    // move goes out all the same.
    deliver({ turn: null }); // all play at once
    table.send({ type: "move" });
    deliver({ turn: null, moveSeq: 1 }); // another player's move does not answer this command
    // Stops one millisecond short of the limit: still locked at 3999 ms, unlocked at 4000.
    await vi.advanceTimersByTimeAsync(3999);
    expect(table.pending).toBe(true);
    await vi.advanceTimersByTimeAsync(1);
    expect(table.pending).toBe(false);
    answers[0]!.resolve("accepted"); // far too late
    await vi.advanceTimersByTimeAsync(0);
    expect(table.heard).toEqual([["taken back"], ["settled", "uncertain", outcome]]);
    expect(toast(table)).toBe("errors.unconfirmed");
  },
);

// Player 1 is the one on this device. In turn, the change from 1 to 2 proves that the move was
// played. In a race the turn proves nothing, here it even goes from 2 to 1, so `ownMoves` has to
// find player 1 in `chosen`.
it.each([
  ["in turn", { turn: 1 }, { turn: 2 }],
  ["in a race", { turn: 2, chosen: [] }, { turn: 1, chosen: [1] }],
])("doesn't report a lost response if the move has arrived another way, %s", async (...rows) => {
  const [, before, after] = rows;
  const { table, answers, deliver } = await mounted();
  // Only the race gets `ownMoves`. It must be in place before the first of the two states arrives,
  // because that state is what later ones are compared with.
  if ("chosen" in before) Object.assign(table, { ownMoves });
  deliver({ ...before, moveSeq: 4 });
  table.send({ type: "move" });
  deliver({ ...after, moveSeq: 5 });
  answers[0]!.resolve("uncertain");
  await vi.advanceTimersByTimeAsync(0);
  expect([table.pending, table.heard]).toEqual([false, [["settled", "accepted"]]]);
  expect(toast(table)).toBe("");
});

it("allows the next action of a turn before the late response to the last one", async () => {
  const { table, answers, deliver } = await mounted();
  table.send({ type: "draw" });
  // No `answers` is given, yet the draw is settled: player 1 is on turn, so the step to `moveSeq`
  // 1 can only be this player's own action. The table is then free for the discard before any
  // response has come.
  deliver({ moveSeq: 1 });
  expect([table.mayAct(table.state!), table.heard]).toEqual([true, [["settled", "accepted"]]]);
  table.send({ type: "discard" });
  // The response repeats the state.
  deliver({ moveSeq: 1 }, { answers: 1 });
  answers[0]!.resolve("accepted");
  // Long enough for the discard to count as delayed, but well below the 4 seconds after which it
  // would be taken back. The one entry in `heard` is still that of the draw, so the late response
  // has not settled the wrong command.
  await vi.advanceTimersByTimeAsync(1500);
  expect([table.pending, table.isDelayed, table.heard.length]).toEqual([true, true, 1]);
  deliver({ moveSeq: 2, turn: 2 });
  expect([table.pending, table.heard.length]).toEqual([false, 2]);
});

// A newer table is no proof that one's own move arrived. In the first case `moveSeq` rises, but
// `chosen` holds only player 2; in the second, only `seq` rises and nobody has moved.
it.each([
  ["the rival has moved in a race", { ownMoves }, { moveSeq: 1, chosen: [2] }],
  ["somebody has left", {}, {}],
])("reports a lost move even if the table is newer because %s", async (_, members, next) => {
  const { table, answers, deliver } = await mounted({ resync: async () => "newer" });
  Object.assign(table, members);
  const state = { turn: 1, chosen: [] };
  deliver(state);
  table.send({ type: "move" });
  deliver({ ...state, ...next }, { seq: 2 });
  answers[0]!.resolve("uncertain");
  await vi.advanceTimersByTimeAsync(0);
  // The re-read said "newer", but the game hears "unchanged", because the outcome is judged by
  // whether the player's own move is in the state.
  expect(table.heard.at(-1)).toEqual(["settled", "uncertain", "unchanged"]);
  expect(toast(table)).toBe("errors.unconfirmed");
});

it.each([
  ["keeps a move that has arrived", { turn: 2, moveSeq: 1 }, [["settled", "accepted"]]],
  ["takes a lost move back", {}, [["taken back"], ["settled", "uncertain", "unchanged"]]],
])("reads the table before it reports a failed connection: %s", async (_, read, heard) => {
  // `answer` does nothing until the table calls `resync`, which replaces it. The test can thus
  // hold the re-read open and deliver a state before it ends.
  let answer = () => {};
  const resync = () => new Promise<"unchanged">((resolve) => (answer = () => resolve("unchanged")));
  const { table, answers, deliver } = await mounted({ resync });
  table.send({ type: "move" });
  answers[0]!.reject();
  await vi.advanceTimersByTimeAsync(500);
  // A broken connection doesn't tell whether the move got through. While the table is being read,
  // the move stays locked, and neither the game nor the player hears of a failure.
  expect([table.pending, table.heard, toast(table)]).toEqual([true, [], ""]);
  deliver(read);
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect([table.pending, table.heard]).toEqual([false, heard]);
  expect(toast(table)).toBe(heard.length > 1 ? "errors.unconfirmed" : "");
});

it("unlocks in time although the table can't be read after a failed connection", async () => {
  // This re-read never ends, so only the time limit can unlock the table. Without that limit,
  // waiting for the re-read would block the player for good.
  const { table, answers } = await mounted({ resync: () => new Promise(() => {}) });
  table.send({ type: "move" });
  answers[0]!.reject();
  await vi.advanceTimersByTimeAsync(3999);
  expect(table.pending).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  expect([table.pending, toast(table)]).toEqual([false, "errors.unconfirmed"]);
});

it("removes the warning if the live channel delivers the move before the table was read", async () => {
  let answer: (outcome: "unchanged") => void = () => {};
  const resync = () => new Promise<"unchanged">((resolve) => (answer = resolve));
  const { table, deliver } = await mounted({ resync });
  deliver({ turn: 1, moveSeq: 4 });
  table.send({ type: "move" });
  await vi.advanceTimersByTimeAsync(4000);
  expect(toast(table)).toBe("errors.unconfirmed");
  // The move turns up after the warning and before the re-read ends. The re-read then finds
  // nothing further and reports "unchanged", but the game hears "newer", since the table has
  // changed since the move was taken back.
  deliver({ turn: 2, moveSeq: 5 });
  answer("unchanged");
  await vi.advanceTimersByTimeAsync(0);
  expect(table.heard.at(-1)).toEqual(["settled", "uncertain", "newer"]);
  expect(toast(table)).toBe("");
});

it("a slow response to the previous move doesn't affect the next one", async () => {
  let answer: (outcome: "unchanged") => void = () => {};
  const resync = () => new Promise<"unchanged">((resolve) => (answer = resolve));
  const { table } = await mounted({ resync });
  table.send({ type: "move" });
  await vi.advanceTimersByTimeAsync(4000);
  // Possible because the first move was taken back after 4 seconds, although its re-read is still
  // running. When that ends, it must not settle or unlock the second move, so "taken back" remains
  // the only entry.
  table.send({ type: "move" });
  answer("unchanged");
  await vi.advanceTimersByTimeAsync(0);
  expect(table.heard).toEqual([["taken back"]]);
  expect(table.pending).toBe(true);
});

// Each row gives the player, the state, whether a tap may pass and the toast. Without a player id,
// a tap passes at turn 2 unless the device is spectating. A player who has withdrawn is not
// spectating, and so gets the text about the turn even at turn 1.
it.each([
  [{}, { turn: 1 }, true, ""],
  [{}, { turn: 2 }, false, "errors.not_your_turn"],
  [{}, { turn: null }, false, "errors.game_over"],
  [{ myPlayerId: null }, { turn: 2 }, true, ""],
  [{ myPlayerId: null, spectating: true }, { turn: 2 }, false, "errors.not_in_match"],
  [{ withdrawn: true }, { turn: 1 }, false, "errors.not_your_turn"],
])("checks taps of %o at %o", async (me, state, allowed, reason) => {
  const { table } = await mounted({ me });
  expect(table.guardTap({ phase: "playing", ...state })).toBe(allowed);
  expect(toast(table)).toBe(reason);
});

it("warns once per turn when time runs out, and never warns spectators", async () => {
  const seat = await mounted();
  const watcher = await mounted({ me: { myPlayerId: null, spectating: true } });
  for (const { deliver } of [seat, watcher]) {
    deliver({}, { deadline: systemClock.now() + 20_000, turnSeconds: 20 });
  }
  // The clock runs for 20 seconds. Nothing may sound in the first 14.9, and exactly one warning
  // must have sounded by 18.9. The later deadline then allows one more, which makes two.
  await vi.advanceTimersByTimeAsync(14_900);
  expect(seat.table.heard).toEqual([]);
  await vi.advanceTimersByTimeAsync(4000);
  expect(seat.table.heard).toEqual([["sfx-urgent"]]);
  seat.deliver({}, { deadline: systemClock.now() + 20_000, turnSeconds: 20 }); // a fresh clock
  await vi.advanceTimersByTimeAsync(16_000);
  expect(seat.table.heard).toHaveLength(2);
  expect(watcher.table.heard).toEqual([]);
});

// Each record maps player ids to the turns they have missed so far, and is delivered as one state.
// A line is due only for a count that has risen: 2 to 3 for player 2 is reported among three
// seats, but not among two, where it ends the game.
it.each<[string, Record<number, number>[], string, number?]>([
  ["one's own turn", [{}, { 1: 1 }], "ui.turnPlayed"],
  ["the rival's", [{}, { 2: 1 }], "ui.turnPlayed"],
  ["what was missed while the page was away", [{ 1: 1, 2: 1 }], "ui.turnPlayed"],
  ["nothing that the rival missed before", [{ 2: 2 }], ""],
  ["nothing twice", [{ 1: 1 }, { 1: 1 }], ""],
  ["the last warning", [{ 1: 1 }, { 1: 2 }], "ui.lastChance"],
  ["nothing of others after one's own last warning", [{ 1: 2 }, { 1: 2, 2: 1 }], ""],
  [
    "the last one of a player whom the others go on without",
    [{ 2: 2 }, { 2: 3 }],
    "ui.turnPlayed",
    3,
  ],
  ["nothing that has ended the game", [{ 2: 2 }, { 2: 3 }], ""],
])("reports a missed turn: %s", async (_, counts, line, seats = 2) => {
  // `mounted` would deliver a state before the rows do. Here the first record has to be the first
  // state, since the table treats it differently: it reports the player's own missed turn from it,
  // but not the rival's.
  const table = new TestTable();
  const players = Array.from({ length: seats }, (_, seat) => ({ id: seat + 1, name: "", seat }));
  const { host, deliver } = testHost({ me: { players } });
  await table.mount(host);
  for (const missedTurns of counts) {
    // Empties the toast before each delivery, so that the final check sees only what the last
    // record caused.
    table.els.toast?.replaceChildren();
    deliver({}, { missedTurns });
  }
  expect(toast(table)).toBe(line);
});

it.each([
  ["fa", "وقتت تمام شد؛ میز به جایت بازی کرد."],
  ["en", "You ran out of time, so the table played for you."],
] as const)(
  "reports a missed turn in a game without a text for it, in %s",
  async (locale, line) => {
    const table = new TestTable();
    // Stands for a game that has no text under the key: the translator falls back to the default
    // that the table passes along, which must be in the host's language.
    const t: GameHost["t"] = (_key, options) => String(options?.defaultValue);
    const { host, deliver } = testHost({ locale, t });
    await table.mount(host);
    deliver({}, { missedTurns: { 1: 1 } });
    expect(toast(table)).toBe(line);
  },
);

it("counts a phase down by whole seconds", async () => {
  const { table, deliver } = await mounted();
  const ticks: (number | null)[] = [];
  // Rounds up, as a player would read it: the phase opens with 2500 ms left, which counts as 3,
  // and the ticks then go through 2 and 1 to 0.
  table.onPhaseClockTick = (left) => ticks.push(left === null ? null : Math.ceil(left / 1000));
  const now = systemClock.now();
  const phaseDeadline = { key: "choose:0", opensAtMs: now, closesAtMs: now + 2500 };
  deliver({}, { phaseDeadline });
  // Runs 1500 ms past the close, to show that the ticks end at 0. The final null comes from the
  // next state, which has no `phaseDeadline`.
  await vi.advanceTimersByTimeAsync(4000);
  deliver({});
  expect(ticks).toEqual([3, 2, 1, 0, null]);
});

it("plays the sound of the end only if the game was still running before", async () => {
  const won = await mounted();
  won.deliver({ winner: 1 });
  won.deliver({ winner: 1 });
  expect(won.table.heard).toEqual([["sfx-win"]]);
  expect(won.hostCalls).toContainEqual(["haptic", "success"]);

  // This table gets the finished game as its first state, as after a reload. There was no running
  // game before it, so no sound may play.
  const late = new TestTable();
  const play = testHost();
  await late.mount(play.host);
  play.deliver({ winner: 2 });
  expect(late.heard).toEqual([]);
});

it("without a shell, the second click within a short time resigns", async () => {
  const { table, hostCalls } = await mounted({ chrome: undefined });
  const button = table.root!.querySelector<HTMLElement>('[data-action="resign"]')!;
  button.click();
  expect(toast(table)).toBe("ui.resignSure");
  // Lets the question expire. The next click only asks again, so nothing is being sent after it;
  // the one after that follows at once and resigns.
  await vi.advanceTimersByTimeAsync(2600);
  button.click();
  expect(table.pending).toBe(false);
  button.click();
  expect(hostCalls).toContainEqual(["intent", "resign", 1]);
});

it("a double tap doesn't confirm what the button asks", async () => {
  const { table, hostCalls } = await mounted({ chrome: undefined });
  const button = table.root!.querySelector('[data-action="resign"]')!;
  // Both taps come without a pause, so the second belongs to a double tap and is dropped. After
  // 500 ms a tap counts again, and the question is still open to be confirmed.
  for (const _ of [1, 2]) tap(button);
  expect(table.pending).toBe(false);
  await vi.advanceTimersByTimeAsync(500);
  tap(button);
  expect(hostCalls).toContainEqual(["intent", "resign", 1]);
});

it("opens the rules as a dialog that traps Tab, closes on Escape and restores the focus", async () => {
  const { table, hostCalls } = await mounted();
  const before = table.root!.querySelector<HTMLElement>('[data-action="resign"]')!;
  before.focus();
  table.showSheet(table.rulesSheetHtml("copy"));
  const { sheet } = table.els;
  expect(sheet?.querySelector("b")).toBeNull();
  const button = sheet!.querySelector("button")!;
  button.focus();
  // A dispatched key event moves no focus by itself. The focus reaches the paragraph only because
  // the table wraps it round from the last button to the start of the dialog.
  press(button, "Tab");
  expect(document.activeElement).toBe(sheet?.querySelector("p"));
  // It is player 1's turn, so only the open dialog can be the reason for refusing the tap.
  expect(table.guardTap({ phase: "playing", turn: 1 })).toBe(false);
  press(button, "Escape");
  expect(sheet?.childElementCount).toBe(0);
  expect(document.activeElement).toBe(before);
  expect(hostCalls.filter(([what]) => what === "dialog").map(([, open]) => open)).toEqual([
    true,
    false,
  ]);
});

it("adds drawings to the open rules when they arrive, but doesn't open closed ones again", async () => {
  const { table } = await mounted();
  const figure = "<svg></svg>";
  const drawings = () => table.els.sheet!.querySelectorAll(".qeb-rule-examples svg").length;
  for (const isClosed of [false, true]) {
    // Each pass needs its own `lateModule`, because one that has loaded keeps its value. `arrive`
    // takes over the resolver when the rules are opened and loading starts; until then `get` has
    // nothing and `ruleExamples` gives an empty list.
    let arrive = (_drawings: string) => {};
    const ruleDrawings = lateModule(() => new Promise<string>((load) => (arrive = load)));
    const ruleExamples = () => (ruleDrawings.get() ? [{ figure, caption: "" }] : []);
    Object.assign(table, { ruleDrawings, ruleExamples });
    table.runAction("rules");
    expect([table.overlayOpen(), drawings()]).toEqual([true, 0]);
    if (isClosed) table.closeSheet();
    arrive(figure);
    await vi.waitFor(() => expect(ruleDrawings.get()).toBe(figure));
    expect([table.overlayOpen(), drawings()]).toEqual(isClosed ? [false, 0] : [true, 1]);
    table.closeSheet();
  }
});

it("the phone's Back button closes the table's layers while the table is open", async () => {
  const { table } = await mounted();
  table.showSheet(table.rulesSheetHtml("copy"));
  expect(closeTopLayer()).toBe(true);
  expect(table.overlayOpen()).toBe(false);
  expect(closeTopLayer()).toBe(false);
  table.showSheet(table.rulesSheetHtml("copy"));
  // Unmounting with the sheet still open must also take it off the stack of layers. Otherwise the
  // next press of Back would be spent on a table that is gone.
  table.unmount();
  expect(closeTopLayer()).toBe(false);
});

it("keeps no reference to a closed sheet", async () => {
  const { table } = await mounted();
  // Counts the cleanups after mounting. Each sheet may add some while it is open, but has to
  // remove them on closing, or a long game would collect them and the elements they hold.
  const held = table.unsubscribers.length;
  for (let time = 0; time < 3; time++) {
    table.showSheet("<p>x</p>");
    vi.advanceTimersByTime(FRAME_MS);
    table.closeSheet();
    vi.advanceTimersByTime(FRAME_MS);
  }
  expect(table.unsubscribers).toHaveLength(held);
});

// The number is how many of the two quick taps count. With "End turn" the button means something
// else by the second tap, which is dropped; with "Roll" it means the same, and both count.
it.each([
  ["End turn", 1],
  ["Roll", 2],
])("the second half of a double tap presses no other button: %s", async (label, clicks) => {
  const { table, deliver } = await mounted();
  const button = table.root!.querySelector<HTMLElement>('[data-action="resign"]')!;
  const pressed = vi.spyOn(table, "handleClick").mockImplementation(() => {
    table.send({ type: "roll" });
  });
  button.textContent = "Roll";
  tap(button);
  deliver({ moveSeq: 1 }, { answers: 1 });
  button.textContent = label;
  tap(button);
  expect(pressed).toHaveBeenCalledTimes(clicks);
  // By keyboard, or by the Back button.
  button.click();
  expect(pressed).toHaveBeenCalledTimes(clicks + 1);
  await vi.advanceTimersByTimeAsync(1000);
  tap(button);
  expect(pressed).toHaveBeenCalledTimes(clicks + 2);
});

it("a tap doesn't reach a button whose meaning changes while it is pressed", async () => {
  const { table } = await mounted();
  const button = table.root!.querySelector('[data-action="resign"]')!;
  const pressed = vi.spyOn(table, "handleClick").mockReturnValue();
  button.textContent = "Roll";
  // Press and click are sent separately, so that the label can change between them. `detail: 1`
  // marks a click made by a pointer; the clicks by keyboard in the test above have no such mark
  // and are let through.
  button.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
  button.textContent = "Buy for 140";
  button.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1 }));
  expect(pressed).not.toHaveBeenCalled();
});

it("a button that a tap elsewhere has just changed or shown can be pressed at once", async () => {
  const { table } = await mounted();
  const button = table.root!.querySelector<HTMLElement>('[data-action="resign"]')!;
  const pressed = vi.spyOn(table, "handleClick").mockReturnValue();
  button.textContent = "Select a card";
  // The first tap lands at a height of 100 and the next ones at 600, only 100 ms later. The
  // distance shows that they are no double tap, so the new label and the new button don't matter.
  tap(table.els.board!, { clientY: 100 });
  button.textContent = "Play";
  button.after(table.el("button", { text: "Cancel" }));
  await vi.advanceTimersByTimeAsync(100);
  tap(button, { clientY: 600 });
  tap(button.nextElementSibling!, { clientX: 200, clientY: 600 });
  expect(pressed.mock.calls.slice(-2)).toEqual([[button], [button.nextElementSibling]]);
});

it.each([
  ["in the same row", "button + button"],
  ["in another row", "p button"],
])("a tap doesn't reach a button %s that has just moved under the finger", async (_, selector) => {
  const { table } = await mounted();
  const dock = table.root!.querySelector('[data-action="resign"]')!.parentElement!;
  dock.innerHTML = "<p><button>News</button></p><button>End turn</button><button>More</button>";
  const end = dock.children[1];
  const other = dock.querySelector(selector)!;
  const pressed = vi.spyOn(table, "handleClick").mockReturnValue();
  tap(end!);
  await vi.advanceTimersByTimeAsync(300);
  // Removing the pressed button lets another one slide into its place. After 300 ms a tap there
  // still counts as meant for the old button; 500 ms later it counts for the new one.
  end!.remove();
  tap(other);
  expect(pressed).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(500);
  tap(other);
  expect(pressed).toHaveBeenCalledTimes(2);
});

it("quick taps on the same button all count, even if it shows a number", async () => {
  const { table } = await mounted();
  const button = table.root!.querySelector('[data-action="resign"]')!;
  let left = 5;
  const pressed = vi.spyOn(table, "handleClick").mockImplementation(() => {
    // The label goes from "Draw (5)" to "Draw (4)" and so on. A change of the number alone is not
    // a new meaning, so all five taps count although they are only 80 ms apart.
    left -= 1;
    button.replaceChildren(`Draw (${left})`);
  });
  button.textContent = `Draw (${left})`;
  for (const _ of "12345") {
    tap(button);
    await vi.advanceTimersByTimeAsync(80);
  }
  expect(pressed).toHaveBeenCalledTimes(5);
});

it("a double tap that closes a layer doesn't press what lies below", async () => {
  const { table } = await mounted();
  const below = table.root!.querySelector('[data-action="resign"]')!;
  table.showSheet('<button type="button" data-action="close-sheet">x</button>');
  const place = { clientX: 90, clientY: 600 };
  tap(table.els.sheet!.firstElementChild!, place);
  expect(table.overlayOpen()).toBe(false);
  const pressed = vi.spyOn(table, "handleClick");
  // The waits add up: the first tap comes 200 ms after the sheet was closed and is dropped, the
  // second at 700 ms and is played.
  for (const afterMs of [200, 500]) {
    await vi.advanceTimersByTimeAsync(afterMs);
    tap(below, place);
  }
  expect(pressed).toHaveBeenCalledTimes(1);
});

it("a double tap on the button for a new game plays nothing in that game", async () => {
  const { table, host } = await mounted();
  const place = { clientX: 90, clientY: 600 };
  // The button for a new game lies outside the table, so the tap goes to the body. The memory of
  // the last press has to outlast this table, or the next one couldn't recognise the second half.
  tap(document.body, place);
  table.unmount();
  const next = new TestTable();
  await next.mount(host);
  const pressed = vi.fn();
  next.root!.addEventListener("pointerdown", pressed);
  for (const afterMs of [200, 500]) {
    await vi.advanceTimersByTimeAsync(afterMs);
    tap(next.els.board!, place);
  }
  expect(pressed).toHaveBeenCalledTimes(1);
});

it("focuses a dialog that opened while the shell covered the table", async () => {
  const { table } = await mounted();
  table.root!.inert = true;
  table.showSheet(table.rulesSheetHtml("copy"));
  // Takes away any focus set on opening, so that the check below can pass only through
  // `focusGameplay`. That call focuses the dialog and then leaves the board alone, because a layer
  // is open.
  (document.activeElement as HTMLElement).blur();
  table.root!.inert = false;
  table.focusGameplay();
  expect(table.els.sheet!.contains(document.activeElement)).toBe(true);
});

it("a new toast replaces the current one, and any press closes it", async () => {
  const { table } = await mounted();
  table.showError("errors.a");
  table.showError("errors.b");
  expect(toast(table)).toBe("errors.b");
  table.root!.dispatchEvent(new Event("pointerdown"));
  await vi.advanceTimersByTimeAsync(160);
  expect(toast(table)).toBe("");
});

it("shows notices in the space that the shell offers, one at a time, and otherwise over the board", async () => {
  const line = document.createElement("p");
  const noticeRoom = vi.fn((): Element | null => line);
  const table = new TestTable();
  await table.mount(testHost({ noticeRoom }).host);
  const shown = () => {
    // Notices are put in place with the next paint, so a frame has to pass before they are read.
    vi.advanceTimersByTime(FRAME_MS);
    return [
      ...table.els.stage!.querySelectorAll<HTMLElement>(".qeb-flourish:not([data-state])"),
    ].map(({ textContent, style }) => [textContent, style.left, style.top]);
  };
  // The test DOM does no layout, so the line's box is given by hand. Its left and top edges, 62
  // and 100, are where the notice must start.
  line.getBoundingClientRect = () => new DOMRect(62, 100, 246, 48);
  table.showNotice("check", "king");
  expect(shown()).toEqual([["check", "62px", "100px"]]);
  table.showError("errors.no_piece");
  expect(shown()).toEqual([["errors.no_piece", "62px", "100px"]]);
  // Two at once.
  table.showNotice("check", "king");
  table.showError("errors.a");
  expect(shown()).toEqual([["errors.a", "62px", "100px"]]);
  // A line that only screen readers find has no space for notices.
  line.getBoundingClientRect = () => new DOMRect(0, 0, 1, 1);
  // A box of 1 by 1 pixel is too small for a notice. No position is written to the element then,
  // and it appears at its default place over the board.
  table.showError("errors.no_piece");
  expect(shown()).toEqual([["errors.no_piece", "", ""]]);
  table.unmount();
});

it("also works without a shell", async () => {
  const { table, hostCalls } = await mounted({ chrome: undefined, onRematch: () => {} });
  table.renderCards([1, 2], 1, true, () => "x");
  // The name contains markup characters. Reading it back unchanged proves that it was written as
  // text and not parsed as a tag.
  expect(table.root!.querySelector(".qeb-name")?.textContent).toBe('Sara "<i>"');
  expect(table.timerFill).not.toBeNull();
  table.renderOutcome(1, [1, 2]);
  const rows = [...table.els.results!.querySelectorAll(".qeb-rank")].map((row) => row.textContent);
  expect(rows).toEqual(['۱Sara "<i>" (ui.you)🏆', "۲Omid۲"]);
  table.els.results!.querySelector<HTMLElement>('[data-action="home"]')!.click();
  expect(hostCalls).toContainEqual(["exit"]);
});

it("fits the engine to a resized board before the game's own observers are called", async () => {
  const observers: (() => void)[] = [];
  vi.stubGlobal(
    "ResizeObserver",
    class {
      constructor(report: () => void) {
        observers.push(report);
      }
      observe() {}
      disconnect() {}
    },
  );
  const seen: number[] = [];
  class TallTable extends TestTable {
    override shellConfig() {
      return { ...super.shellConfig(), boardSizing: "viewport" as const };
    }
    override createGame(board: HTMLElement) {
      return Object.assign(super.createGame(board), {
        scale: { setGameSize() {}, refresh() {} },
      });
    }
    override afterLayout() {
      // Created after the table's own observer, and so called after it. It records the height that
      // the table has stored by then: were the board fitted later, the second report would still
      // see 600 instead of 500.
      new ResizeObserver(() => seen.push(this.viewportHeight)).observe(this.els.board!);
    }
  }
  const table = new TallTable();
  await table.mount(testHost().host);
  for (const clientHeight of [600, 500]) {
    for (const [name, value] of Object.entries({ clientWidth: 400, clientHeight })) {
      // `clientWidth` and `clientHeight` have no setter, so they are redefined on the element.
      // `configurable` allows the second pass to define them again.
      Object.defineProperty(table.els.board, name, { value, configurable: true });
    }
    for (const report of observers) report();
  }
  expect(seen).toEqual([600, 500]);
});

it("runs delayed calls, unless they were cancelled or the table has ended", async () => {
  const { table } = await mounted();
  const ran: string[] = [];
  table.later(100, () => ran.push("after 100 ms"));
  table.later(afterPaint, () => ran.push("after paint"));
  // `later` returns a function that cancels the call; it is used here at once.
  table.later(100, () => ran.push("cancelled"))();
  vi.advanceTimersByTime(100);
  expect(ran.splice(0)).toEqual(["after paint", "after 100 ms"]);
  // Collects what the cleanup reports. The error must get here instead of being thrown by
  // `unmount`, so that the remaining cleanups still run.
  vi.stubGlobal("reportError", ({ message }: Error) => ran.push(message));
  // An error in one cleanup doesn't stop the others, and nothing started during the cleanup runs.
  table.unsubscribers.push(() => {
    throw new Error("a game's own");
  });
  table.unsubscribers.push(() => table.later(1, () => ran.push("started at the end")));
  table.later(100, () => ran.push("after the end"));
  table.later(afterPaint, () => ran.push("after the end"));
  table.unmount();
  table.later(100, () => ran.push("after the end"));
  vi.advanceTimersByTime(1000);
  expect(ran).toEqual(["a game's own"]);
});

it("cleans up everything at its end", async () => {
  const { table, hostCalls, deliver, host } = await mounted();
  deliver({}, { deadline: systemClock.now() + 20_000, turnSeconds: 20 });
  table.showError("errors.a");
  table.send({ type: "move" });
  table.unmount();
  // Lets work that was already due at the next paint run out. After that, no timer may be left
  // from the turn clock, the toast or the unanswered move, and the move itself is dropped without
  // being reported to the game.
  vi.advanceTimersByTime(FRAME_MS);
  expect(vi.getTimerCount()).toBe(0);
  expect(host.container.childElementCount).toBe(0);
  expect(hostCalls.filter(([what]) => what === "unsubscribed")).toHaveLength(2);
  expect(table.heard).toEqual([["destroyed"]]);
});

/**
 * The event bubbles, so that a listener further up receives it, and is cancelable, so that a
 * handler can prevent the key's default action.
 */
function press(target: Element, key: string): void {
  target.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true }));
}
