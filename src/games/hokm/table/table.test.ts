// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { actionAt } from "@/runtime/rules/legalActions";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type HokmState } from "../rules";
import { position } from "../testPosition";
import { HokmModule } from "./table";

/**
 * The fixed words make the deals and draws the same on every run. The tests share this one stream,
 * so a test that draws from it can change what the tests after it get.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

// Fake timers would otherwise stay on for the next test, and those that rely on real time, such as
// the one with waitFor, would hang. The void discards the return value, so the hook returns
// nothing.
afterEach(() => void vi.useRealTimers());

/**
 * Mounts a fresh module and delivers the state as player 1 sees it, so player 1 is the viewer in
 * all tests here. The options replace parts of the mount, such as sendIntent or resync.
 */
async function open(state: HokmState, options = {}) {
  const play = await mountWithoutEngine(new HokmModule(), options);
  play.deliver(rules.forPlayer!(state, 1));
  const { table } = play;
  // Looks the button up at the time of the call, because a redraw may have replaced it. A card
  // that isn't drawn gives null despite the assertion, so the click on it throws and the test
  // fails.
  const card = (code: string) =>
    table.root!.querySelector<HTMLButtonElement>(`.hokm-hand-card[data-key="${code}"]`)!;
  const press = (action: string) => table.els[action]!.click();
  const mode = () => table.els.commandDeck!.dataset.mode;
  return { ...play, card, press, mode };
}

it("plays a legal card after confirmation, and explains why others can't be played", async () => {
  const sendIntent = vi.fn(async () => "accepted" as const);
  // Hearts were led and the hand has two of them, so S14 is refused while H2 and H9 are both open.
  // With two open cards, a tap selects and doesn't send.
  const state = position({ hand: "S14 H2 H9", trick: "H5" });
  const { table, card, press, mode } = await open(state, { sendIntent });
  const error = vi.spyOn(table, "showError");
  card("S14").click();
  expect(error).toHaveBeenCalledWith("ui.followSuit", "cards");
  // Tapping H9 and then H2 moves the selection. The single expected intent with H2 proves that
  // neither tap sent anything by itself.
  card("H9").click();
  card("H2").click();
  expect(mode()).toBe("confirm");
  press("confirm-card");
  expect(sendIntent.mock.calls).toEqual([[{ type: "play", card: "H2" }, 1]]);
});

it("plays the only legal card with one press", async () => {
  const sendIntent = vi.fn(async () => "accepted" as const);
  // H2 is the only heart, so onlyCard has an answer and the dock's button can send it without a
  // selection. S14 and D9 don't follow H5.
  const state = position({ hand: "S14 H2 D9", trick: "H5" });
  const { press } = await open(state, { sendIntent });
  press("play-only-card");
  expect(sendIntent.mock.calls).toEqual([[{ type: "play", card: "H2" }, 1]]);
});

it("keeps what a move doesn't change, because new elements take long to lay out", async () => {
  const state = position({ hand: "S14 H2 H9", trick: "H5" });
  const { table, deliver } = await open(state);
  // Five elements match: the one card on the trick, and four racks and hand titles.
  const parts = [...table.root!.querySelectorAll(".hokm-rack, .hokm-trick li, .hokm-hand-title")];
  // Remembers the child nodes instead of the elements around them. A node that was replaced, even
  // by an equal one, is no longer connected, so this catches contents that were rebuilt.
  const kept = parts.map((part) => part.firstChild!);
  const next = rules.applyMove(state, 1, { type: "play", card: "H9" }, random);
  deliver(rules.forPlayer!(next, 1));
  expect(table.root!.querySelectorAll(".hokm-trick li")).toHaveLength(2);
  expect(kept.map((part) => part.isConnected)).toEqual([true, true, true, true, true]);
});

it("draws a sent card after the next paint, when most answers have arrived already", async () => {
  const state = position({ hand: "S14 H2 H9", trick: "H5" });
  // The promise never settles, so no answer can cause the change to pending. It has to come from
  // the redraw that submit hands to drawPending.
  const { card, press, mode } = await open(state, { sendIntent: () => new Promise(() => {}) });
  card("H2").click();
  press("confirm-card");
  // Right after the press the deck still has its old mode, because the redraw is postponed and not
  // done within the click.
  expect(mode()).toBe("confirm");
  await vi.waitFor(() => expect(mode()).toBe("pending"));
});

it("moves the focus before it changes the trick, because the focus forces a layout", async () => {
  const state = position({ hand: "S14 H2 H9", trick: "H5" });
  const { table, card, deliver } = await open(state);
  card("H9").focus();
  const tricks: number[] = [];
  // Records how many cards the trick has whenever the focus arrives somewhere. H9 leaves the hand
  // with the move, so its button can't keep the focus. The result [1] means one focus change, made
  // while H5 was still alone on the trick; [2] would mean that the trick was updated first.
  table.root!.addEventListener("focusin", () =>
    tricks.push(table.root!.querySelectorAll(".hokm-trick li").length),
  );
  const next = rules.applyMove(state, 1, { type: "play", card: "H9" }, random);
  deliver(rules.forPlayer!(next, 1));
  expect(tricks).toEqual([1]);
});

it("shows a completed trick before anybody continues, and counts it then", async () => {
  vi.useFakeTimers();
  // All four cards will be spades, so S14 wins for player 1 whatever the trump suit is, and player
  // 1 leads next. That is why the mode turns to choose-card after the hold.
  const state = position({ hand: "S14 H2 D9", trick: "S2 S3 S4" });
  const { table, deliver, mode } = await open(state);
  const tricksWon = () => table.root!.querySelectorAll("[data-won]").length;
  const before = tricksWon();
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  deliver(rules.forPlayer!(after, 1));
  expect(mode()).toBe("resolving");
  expect(table.root!.querySelectorAll(".hokm-trick li")).toHaveLength(4);
  expect(tricksWon()).toBe(before);
  // Exactly TRICK_HOLD_MS. At this moment finishGathering resets the cue and redraws, which
  // empties the trick and adds it to the count.
  vi.advanceTimersByTime(1750);
  expect(mode()).toBe("choose-card");
  expect(table.root!.querySelectorAll(".hokm-trick li")).toHaveLength(0);
  expect(tricksWon()).toBe(before + 1);
});

it("names the winner of a trick only when its card is highlighted", async () => {
  vi.useFakeTimers();
  const state = position({ hand: "S14 H2 D9", trick: "S2 S3 S4" });
  const { table, deliver } = await open(state);
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  deliver(rules.forPublic!(after));
  deliver(rules.forPlayer!(after, 1));
  // Collects the three places that could give the winner away too early. The middle one is true
  // while the element is hidden, and its text otherwise.
  const names = () => [
    table.presentation().meanwhile!(),
    table.els.commandState!.hidden || table.els.commandState!.textContent,
    table.root!.querySelector(".hokm-trick-reason")!.textContent,
  ];
  // The time free for the delay is 1750 - 280 - 350 = 1120 ms, which is capped at 400. So nothing
  // may show at 390 ms, and everything at 410.
  vi.advanceTimersByTime(390);
  expect(names()).toEqual([null, true, ""]);
  vi.advanceTimersByTime(20);
  expect(names()).toEqual(["ui.trickUs", "ui.trickWinningCard", "ui.trickReason.lead"]);
});

it("guides the player even if a corrected clock cuts the display of the trick short", async () => {
  vi.useFakeTimers();
  const state = position({ hand: "S14 H2 D9", trick: "S2 S3 S4" });
  const { table, deliver, mode } = await open(state);
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  // Built backwards from holdLeftMs: the deadline minus the turn minus the server's time leaves
  // 1750 ms of hold.
  const deadline = table.serverNow() + table.turnMs + 1750;
  deliver(rules.forPublic!(after), { deadline });
  // The offset moves the server's time 2000 ms ahead, so the hold left drops from 1750 to -250 and
  // the table is clear at once. The reveal timer of the first delivery still runs, because a
  // repeated state doesn't restart or cancel it.
  deliver(rules.forPlayer!(after, 1), { deadline, clockOffsetMs: 2000 });
  expect(mode()).toBe("choose-card");
  // When the reveal timer ends, nothing is held any more, so no later step would bring the hint
  // back. The timer itself has to show it.
  vi.advanceTimersByTime(400);
  expect(table.els.commandState!.hidden).toBe(false);
});

it("counts the last trick of a match, and announces a kot, only when its cards are shown", async () => {
  vi.useFakeTimers();
  const won = { tricks: [6, 0], scores: [6, 0] } as Partial<HokmState>;
  // With six tricks to none, S14 wins the seventh. That ends the hand as a kot, and with it the
  // match.
  const state = position({ hand: "S14 H2 D9 D10 D11 D12 D13", trick: "S2 S3 S4" }, won);
  const { table, deliver } = await open(state);
  const notice = vi.spyOn(table, "showNotice");
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  expect(after.phase).toBe("finished");
  const seen = () => [table.root!.querySelectorAll("[data-won]").length, notice.mock.calls.length];
  // Both versions of the state arrive before the reveal, at 0 and 100 ms. The checks at 100 and
  // 200 ms must still find six tricks and no notice.
  for (const view of [rules.forPublic!(after), rules.forPlayer!(after, 1)]) {
    deliver(view);
    await vi.advanceTimersByTimeAsync(100);
    expect(seen()).toEqual([6, 0]);
  }
  // Brings the total to 500 ms, past the 400 ms reveal delay that a finished match uses.
  await vi.advanceTimersByTimeAsync(300);
  expect(seen()).toEqual([7, 1]);
});

it("stamps the trump suit although its state arrives twice", async () => {
  const dealt = rules.initialState([1, 2, 3, 4], {}, random);
  const { table, deliver } = await open(dealt);
  const named = rules.applyMove(dealt, dealt.turn!, { type: "trump", suit: "H" }, random);
  // The second delivery counts as repeated and draws again. The check runs after each one, so a
  // stamp that the second draw removes would fail.
  for (const view of [rules.forPublic!(named), rules.forPlayer!(named, 1)]) {
    deliver(view);
    expect(table.root!.querySelector(".hokm-trump[data-stamp]")).not.toBeNull();
  }
});

it("shows the next hand only after the last trick was collected", async () => {
  vi.useFakeTimers();
  // The seventh trick ends the hand, so the state after S14 already belongs to the next hand.
  // Until the hold is over, neither its cards nor the notice may appear.
  const state = position({ hand: "S14 H2", trick: "S2 S3 S4" }, { tricks: [6, 3] });
  const { table, deliver } = await open(state);
  const notice = vi.spyOn(table, "showNotice");
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  deliver(rules.forPlayer!(after, 1));
  const cards = () => table.root!.querySelectorAll(".hokm-hand-card").length;
  expect([cards(), notice.mock.calls.length]).toEqual([0, 0]);
  vi.advanceTimersByTime(1750);
  // A new hand begins with five cards, dealt before the trump suit is named.
  expect([cards(), notice.mock.calls.length]).toEqual([5, 1]);
});

it("shows the next trump suit only after the result of the last hand was visible", async () => {
  vi.useFakeTimers();
  // H2 loses the trick, which gives the other team its seventh. Seat 1 then names the trump suit,
  // so the viewer has nothing to do and the result can be read in full.
  const state = position({ hand: "D9 H2", trick: "S2 S3 S4" }, { tricks: [3, 6], hakemSeat: 1 });
  const { table, deliver } = await open(state);
  const trump = () => table.root!.querySelector<HTMLElement>(".hokm-trump")!.dataset.state;
  const won = rules.applyMove(state, 1, { type: "play", card: "H2" }, random);
  const next = rules.applyMove(won, won.turn!, { type: "trump", suit: "H" }, random);
  const lead = rules.legalActions(next, next.turn!);
  const led = rules.applyMove(next, next.turn!, actionAt(lead, 0), random);
  deliver(rules.forPlayer!(won, 1));
  // The result is readable until 1750 + 1800 = 3550 ms. At 2000 ms the four deliveries below are
  // therefore queued.
  vi.advanceTimersByTime(2000);
  for (const state of [next, led]) {
    deliver(rules.forPublic!(state));
    deliver(rules.forPlayer!(state, 1));
  }
  expect([trump(), table.presentation().isBusy!()]).toEqual(["choosing", true]);
  // Now at 3600 ms: catchUp ran at 3550 and took both versions of the state with the trump suit,
  // but not yet the lead.
  vi.advanceTimersByTime(1600);
  expect([trump(), table.state!.trick.plays.length]).toEqual(["set", 0]);
  // Now at 4200 ms: the lead followed 600 ms after the first step, at 4150, and the queue is
  // empty.
  vi.advanceTimersByTime(600);
  expect([table.state!.trick.plays.length, table.presentation().isBusy!()]).toEqual([1, false]);
});

it("shows the player's own turn at once while their time is running", async () => {
  vi.useFakeTimers({ now: 0 });
  const state = position({ hand: "D9 H2", trick: "S2 S3 S4" }, { tricks: [3, 6], hakemSeat: 1 });
  const { table, deliver } = await open(state);
  let next = rules.applyMove(state, 1, { type: "play", card: "H2" }, random);
  // At time 0, 21,750 is the hold of 1750 ms plus a turn of 20 seconds.
  deliver(rules.forPlayer!(next, 1), { deadline: 21_750, turnSeconds: 20 });
  vi.advanceTimersByTime(2000);
  // Plays the first legal action for whoever has the turn until player 1 has it. The result would
  // be readable until 3550 ms, so at 2000 ms these states are queued, but the last one is player
  // 1's own turn and releases them all.
  while (next.turn !== 1) {
    const move = actionAt(rules.legalActions(next, next.turn!), 0);
    next = rules.applyMove(next, next.turn!, move, random);
    deliver(rules.forPlayer!(next, 1), { deadline: 22_000, turnSeconds: 20 });
  }
  expect([table.state!.moveSeq, table.isMoving()]).toEqual([next.moveSeq, false]);
});

it("keeps its cards during updates without any, and reads the table again after a deal", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const state = position({ hand: "S14 H2 D9" });
  const { table, deliver } = await open(state, { resync });
  const after = rules.applyMove(state, 1, { type: "play", card: "H2" }, random);
  deliver(rules.forPublic!(after));
  expect(table.hand).toMatchObject({ cards: ["S14", "D9"], complete: true });
  expect(resync).not.toHaveBeenCalled();
  // A jump to another hand without any cards: the held ones can't be carried over, so the hand is
  // incomplete and has to be requested.
  deliver(rules.forPublic!({ ...state, moveSeq: 90, handNumber: 9 }));
  expect(table.hand.complete).toBe(false);
  expect(resync).toHaveBeenCalledTimes(1);
});

it("animates the deal when the player's own cards have arrived, which can be later", async () => {
  vi.useFakeTimers();
  const state = position({ hand: "S14 H2", trick: "S2 S3 S4" }, { tricks: [6, 3] });
  const { table, deliver } = await open(state);
  const sounds = vi.spyOn(table, "cueSfx");
  const deals = () => sounds.mock.calls.filter(([key]) => key === "sfx-deal").length;
  const after = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  deliver(rules.forPublic!(after));
  vi.advanceTimersByTime(1750);
  // The hold is over, but only the public state has arrived. The deal stays waiting, because the
  // player's hand isn't complete.
  expect(deals()).toBe(0);
  deliver(rules.forPlayer!(after, 1));
  // The first delivery starts the deal. The second finds nothing waiting, so the sound plays once.
  deliver(rules.forPlayer!(after, 1));
  expect(deals()).toBe(1);
});

it("announces a hand and its trump suit even after missed moves", async () => {
  const state = position({ hand: "S14 H2", trick: "S2 S3 S4" }, { tricks: [6, 3] });
  const { table, deliver } = await open(state);
  const notice = vi.spyOn(table, "showNotice");
  const speak = vi.spyOn(table, "speak");
  const won = rules.applyMove(state, 1, { type: "play", card: "S14" }, random);
  const next = rules.applyMove(won, won.turn!, { type: "trump", suit: "H" }, random);
  // Skips the state after S14, so the end of the hand and the new trump suit have to be found by
  // comparing two states that are more than one move apart.
  deliver(rules.forPlayer!(next, 1));
  expect(notice).toHaveBeenCalledWith(expect.stringContaining("ui.handWon"), "cards", "hand");
  // Joins the arguments of all calls into one text, so the number and order of the spoken messages
  // don't matter.
  expect(speak.mock.calls.join()).toContain("ui.trumpNamed");
});
