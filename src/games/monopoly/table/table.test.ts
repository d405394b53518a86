// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { fetchLateModules } from "@/core/defer/lateModule";
import type { IntentAnswer } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import { mountWithoutEngine, tap } from "@/runtime/table/testTable";
import rules from "../rules";
import type { PropertyState } from "../state";
import { positions } from "../testPosition";
import { createReadout } from "./readout";
import { PropertyModule } from "./table";

// Loaded in advance, because fake timers don't wait for downloads.
await fetchLateModules();

/**
 * Ids count from 1 and seats from 0, so player 2 is Omid in seat 1.
 */
const players = ["Sara", "Omid", "Nora", "Kian"].map((name, seat) => ({
  id: seat + 1,
  name,
  seat,
}));

// Delays pass only when a test advances the clock, so even an answer after 60 seconds costs no
// real time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/**
 * Opens the table of player 1. The rules answer the moves, at once or after `lateMs`. If
 * `isPushed`, the live channel delivers the new state at once, and only the answer is late.
 */
async function open(
  position: PropertyState,
  me: PlayerId | null = 1,
  lateMs = 0,
  isPushed = false,
) {
  // The same words for each table, so a roll gives the same dice in each run.
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const moves: GameMove[] = [];
  let state = position;
  const play = await mountWithoutEngine(new PropertyModule(), {
    me: { players, myPlayerId: me },
    async sendIntent(move, answers): Promise<IntentAnswer> {
      // Recorded before any waiting, so `moves` also counts moves whose answer comes too late for
      // the table.
      moves.push(move);
      // The timer starts now, before the state is delivered. In the pushed case the state goes out
      // almost at once, and the answer still comes `lateMs` after the move.
      const answer = new Promise((resolve) => setTimeout(resolve, lateMs));
      // Gives the promise back to the table before the state arrives. Without a delay or a push,
      // the delivery happens inside the table's own call.
      if (isPushed) await Promise.resolve();
      else if (lateMs > 0) await answer;
      state = rules.applyMove(state, state.turn!, move, random);
      // A pushed state has no `answers`, so nothing in it says which move it belongs to.
      const meta = isPushed ? {} : { answers };
      // The view is made for whoever has the turn after the move, which needn't be the player who
      // sent it.
      play.deliver(rules.forPlayer!(state, state.turn!), { ...meta, seq: state.moveSeq });
      if (isPushed) await answer;
      return "accepted";
    },
  });
  // A shared device has no player of its own, so it gets the view of the player whose turn it is.
  play.deliver(rules.forPlayer!(position, me ?? position.turn!));
  const root = play.table.root!;
  const find = <Kind extends HTMLElement = HTMLElement>(selector: string) =>
    root.querySelector<Kind>(selector);
  const press = async (selector: string) => {
    const button = find(selector);
    if (!button) throw new Error(`No ${selector}`);
    button.click();
    // Runs promises and timers that are due now, such as an answer with no delay, but doesn't move
    // the clock. Longer delays have to be advanced by the test.
    await vi.advanceTimersByTimeAsync(0);
  };
  // `state` is a function because each move replaces the variable. A plain value would stay at the
  // opening position.
  return { ...play, moves, find, press, state: () => state };
}

it("opens the market automatically, and needs two taps to leave it", async () => {
  const { find, press, moves, state } = await open(positions.draft);
  // Two streets of one district and the most expensive deed are worth more than a single station.
  expect(find(".monopoly-pick-hint")!.closest<HTMLElement>("button")!.dataset.pos).toBe("15");
  await press('[data-mp="draft-select"][data-pos="15"]');
  // The first tap just selects the deed. The move goes out with the button below.
  expect(moves).toEqual([]);
  await press(".monopoly-decisions .qeb-btn--primary");
  expect(moves).toEqual([{ type: "draftReturn", position: 15 }]);
  expect(state().owners[39]).toBe(1);
  expect(find(".monopoly-panel")).toBeNull();
});

it.each([
  ["draft", ".monopoly-pick-hint"],
  ["auction", '[data-amount="bid"]'],
] as const)("on a shared device, only the next player sees their %s", async (phase, own) => {
  // Without a player id, this is the shared device. The draft needs no tap here, but the auction
  // pane has to be opened first.
  const { table, find, press, deliver } = await open(positions[phase], null);
  if (phase === "auction") await press('[data-mp="auction"]');
  expect(find(own)).toBeNull();
  // The state arrives while the board is still covered.
  table.root!.inert = true;
  // The same position again, now with a deadline and while the board is inert. What belongs to
  // player 1 has to be there once the cover is gone.
  deliver(rules.forPlayer!(positions[phase], 1), { deadline: Date.now() + 60_000 });
  table.root!.inert = false;
  await vi.advanceTimersByTimeAsync(0);
  expect(find(own)).not.toBeNull();
});

it("opens the market only after a dialog of the screen has closed", async () => {
  // It starts with the turn of player 2, so that the market isn't already open when the dialog
  // appears.
  const { table, find, deliver } = await open({ ...positions.draft, turn: 2 });
  table.root!.inert = true;
  deliver(rules.forPlayer!(positions.draft, 1));
  await vi.advanceTimersByTimeAsync(200);
  expect(find(".monopoly-panel")).toBeNull();
  // No further state follows, so the end of `inert` alone has to open the market within 200 ms.
  table.root!.inert = false;
  await vi.advanceTimersByTimeAsync(200);
  expect(find(".monopoly-pick-hint")).not.toBeNull();
});

it("keeps the market open for a reader while the others choose", async () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  // Player 1 has already returned a deed here, so the pane is just for reading and has to be
  // opened by hand.
  const second = rules.applyMove(positions.draft, 1, { type: "draftReturn", position: 15 }, random);
  const { find, press, deliver } = await open(second);
  await press('[data-mp="draft"]');
  const offers = find<HTMLDetailsElement>('[data-section="offers"]')!;
  offers.open = true;
  deliver(rules.applyMove(second, 2, { type: "draftReturn", position: 6 }, random));
  await vi.advanceTimersByTimeAsync(0);
  // Compares the element itself: a new one with the same content would have lost what the reader
  // unfolded.
  expect([find('[data-section="offers"]'), offers.open]).toEqual([offers, true]);
});

it("a tap meant for a closing pane doesn't press what is below", async () => {
  const { press, deliver } = await open(positions.auction);
  await press('[data-mp="auction"]');
  const below = document.body.appendChild(document.createElement("button"));
  const tapped = vi.fn();
  below.addEventListener("click", tapped);
  // A `detail` of 1 is what a single click with a pointer carries. A click from the keyboard has
  // 0.
  const tap = () => below.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 1 }));
  // The higher `moveSeq` makes this the successor of the auction, and its phase has no auction, so
  // the pane closes.
  const sold: PropertyState = {
    ...positions.estate,
    moveSeq: positions.auction.moveSeq + 1,
  };
  deliver(sold);
  // No time has passed since the pane closed, so this click has to be swallowed. After 500 ms the
  // same click must get through.
  tap();
  expect(tapped).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(500);
  tap();
  expect(tapped).toHaveBeenCalledOnce();
});

it("returns the focus to the button that opened the first of several panes", async () => {
  const { press, find, deliver } = await open(positions.estate);
  // `click()` doesn't move the focus as a real tap can, so the test sets it first.
  find('[data-mp="tools"]')!.focus();
  await press('[data-mp="tools"]');
  await press('.monopoly-panel [data-mp="book"]');
  // Meanwhile, the dock is redrawn with new buttons.
  deliver({ ...positions.estate, moveSeq: positions.estate.moveSeq + 1 });
  await press('[data-action="close-sheet"]');
  // Compares the name and not the element, because the button that had the focus was replaced when
  // the dock was redrawn.
  expect((document.activeElement as HTMLElement).dataset.mp).toBe("tools");
});

it("sends an offer with its cash after one press, step by step", async () => {
  const { find, press, moves, state } = await open(positions.offer);
  await press('[data-mp="bargain"]');
  const field = find<HTMLInputElement>('[data-amount="tradeCash"]')!;
  // 900 in Persian digits. It is read as a number but lies outside the allowed range, so the
  // button is locked and the range is shown.
  field.value = "۹۰۰";
  field.dispatchEvent(new Event("input", { bubbles: true }));
  // Looked up anew each time, because typing may redraw the button.
  const send = () => find<HTMLButtonElement>('[data-mp="send-offer"]')!;
  expect(send().disabled).toBe(true);
  expect(find(".monopoly-decisions output")!.textContent).toBe("ui.integerRange");
  field.value = "۲۵۰";
  field.dispatchEvent(new Event("input", { bubbles: true }));
  // The field must stay the same element and keep the digits as typed, or the player would lose
  // the cursor while writing.
  expect([find('[data-amount="tradeCash"]'), field.value]).toEqual([field, "۲۵۰"]);
  await press('[data-mp="send-offer"]');
  // One press sends three moves in this order, and the state afterwards holds the typed digits as
  // the number 250.
  expect(moves.map(({ type }) => type)).toEqual(["tradeCashEdit", "tradeCash", "tradeSend"]);
  expect([state().phase, state().trade!.cashFromSender]).toEqual(["tradeReply", 250]);
});

it("shows the remaining cash after all costs of an offer", async () => {
  const { find, press, host } = await open(positions.offer);
  // Returns the number instead of the text key, so that the test can see the amount. It has to be
  // in place before the pane is drawn.
  const t: typeof host.t = (key, values) => `${values?.amount ?? values?.n ?? key}`;
  Object.assign(host, { t });
  await press('[data-mp="bargain"]');
  // 120 go to the other player, and 55 to the bank for lifting the mortgage.
  expect(find(".monopoly-decisions output")!.textContent).toBe("۶۲۵");
});

it("describes the district in the auction of the last house", async () => {
  const { find } = await open(positions.houseAuction, 2);
  expect(find(".monopoly-landing em")!.textContent).toBe("ui.groupProgress");
});

it("sends a typed bid only if the auction allows it", async () => {
  const { find, press, moves } = await open(positions.auction);
  await press('[data-mp="auction"]');
  const field = find<HTMLInputElement>('[data-amount="bid"]')!;
  field.value = "12";
  await press('[data-mp="amount"]');
  expect(moves).toEqual([]);
  expect(field.getAttribute("aria-invalid")).toBe("true");
  // The preset just fills in the amount. The single bid at the end shows that neither it nor the
  // refused 12 was sent.
  await press('[data-mp="preset"][data-value="181"]');
  await press('[data-mp="amount"]');
  expect(moves).toEqual([{ type: "bid", amount: 181 }]);
});

it("opens the auction of a declined deed, even if the state arrives before the response", async () => {
  // The state with the auction arrives at once without `answers`, and the response follows after
  // 500 ms. Waiting 1000 ms covers both.
  const { find, press } = await open(positions.buy, 1, 500, true);
  await press('[data-identity^="decline"]');
  await vi.advanceTimersByTimeAsync(1000);
  expect(find('.monopoly-panel [data-amount="bid"]')).not.toBeNull();
});

it("mortgages after two taps within a short time", async () => {
  const { find, press, moves } = await open(positions.estate);
  await press('[data-mp="bank"]');
  const mortgage = '[data-kind="mortgage"][data-identity^="mortgage/5/"]';
  await press(mortgage);
  expect(find(mortgage)!.hasAttribute("data-armed")).toBe(true);
  // After 4.1 seconds the first tap has expired, so the next one arms the button again and sends
  // nothing. Only the tap directly after it mortgages.
  await vi.advanceTimersByTimeAsync(4100);
  expect(find(mortgage)!.hasAttribute("data-armed")).toBe(false);
  await press(mortgage);
  expect(moves).toEqual([]);
  await press(mortgage);
  expect(moves).toEqual([{ type: "mortgage", position: 5 }]);
});

it.each([0, 520])("a second tap on the buy button after %i ms doesn't end the turn", async (ms) => {
  const { find, moves } = await open(positions.buy);
  for (const identity of ["buy", "endTurn"]) {
    // The purchase is answered without delay, so the button to end the turn is already there for
    // the second tap. That tap must still be ignored after 520 ms.
    tap(find(`[data-identity^="${identity}"]`)!);
    await vi.advanceTimersByTimeAsync(ms);
  }
  expect(moves).toEqual([{ type: "buy" }]);
});

it.each([
  ["", 0, false],
  [", even if the state arrives before the response", 500, true],
])("rolls automatically after a double%s", async (_, lateMs, isPushed) => {
  const { press, moves } = await open(positions.doubles, 1, lateMs, isPushed);
  await press('[data-identity^="endTurn"]');
  // Long enough for the late answer at 500 ms and for the roll that follows by itself.
  await vi.advanceTimersByTimeAsync(1000);
  expect(moves.map(({ type }) => type)).toEqual(["endTurn", "roll"]);
});

it("tells screen reader users which deed is for sale", async () => {
  const { table, deliver } = await open({ ...positions.buy, phase: "pre" });
  deliver(rules.forPlayer!({ ...positions.buy, moveSeq: positions.buy.moveSeq + 1 }, 1));
  // The space before the key shows that the question follows other text.
  expect(table.describe().lastMove!(table.state!)).toMatch(/ ui\.buyDecision/);
});

it("announces each move once the board has shown it, even if the next one follows at once", async () => {
  const { table, scene, find, deliver } = await open(positions.estate);
  const { moveSeq } = positions.estate;
  const detained: PropertyState = {
    ...positions.estate,
    moveSeq: moveSeq + 1,
    turn: 2,
    mainPlayer: 2,
    receipts: [{ type: "detained", player: 1 }],
  };
  // Pretends that the board is still animating, so both states have to wait with their
  // announcements.
  Object.assign(scene, { busy: true });
  deliver(detained);
  const next: PropertyState = {
    ...detained,
    moveSeq: moveSeq + 2,
    receipts: [{ type: "detained", player: 2 }],
  };
  deliver(next);
  const notice = () => find('[data-el="fx"]')!.textContent;
  expect(notice()).toBe("");
  expect(find('[data-mp="intent"]:not(:disabled)')).toBeNull();
  // Reports the first state as shown while the table already holds the second. The notice and the
  // line must speak of player 1, not of the latest receipt.
  table.showPassed(detained);
  await vi.advanceTimersByTimeAsync(0);
  expect(notice()).toContain("ui.notice.detained");
  expect(find(".monopoly-feed")!.textContent).toBe("ui.receiptYou.detained");
  // It's another player's turn.
  expect(find('[data-mp="intent"]')).toBeNull();
});

it("opens the journal at the first tap, even if its latest line has just changed", async () => {
  const detained = (player: PlayerId, moveSeq: number): PropertyState => ({
    ...positions.estate,
    moveSeq,
    turn: 2,
    mainPlayer: 2,
    receipts: [{ type: "detained", player }],
  });
  const { find, deliver } = await open(detained(1, 61));
  deliver(detained(2, 62));
  expect(find(".monopoly-feed")!.textContent).toBe("ui.receipt.detained");
  // No time passes between the change of the line and the tap, so the tap meets the newly changed
  // line.
  tap(find(".monopoly-feed")!);
  await vi.advanceTimersByTimeAsync(0);
  expect(find(".monopoly-panel")).not.toBeNull();
});

it("keeps the focus on the latest news while it changes, and returns it from the journal", async () => {
  const detained = (player: PlayerId, moveSeq: number): PropertyState => ({
    ...positions.estate,
    moveSeq,
    receipts: [{ type: "detained", player }],
  });
  const { table, press, deliver } = await open(detained(1, 61));
  deliver(detained(1, 62));
  const news = table.els.line!.querySelector("button")!;
  news.focus();
  deliver(detained(2, 63));
  // The line must change its text inside the same button. A replaced button would drop the focus,
  // and the journal would have nothing to return it to.
  expect([document.activeElement, news.textContent]).toEqual([news, "ui.receipt.detained"]);
  news.click();
  deliver(detained(1, 64));
  await press('.monopoly-panel [data-action="close-sheet"]');
  expect(document.activeElement).toBe(news);
});

it("doesn't roll automatically after a lost response, once the dice have landed", async () => {
  const { host, find, press, moves } = await open(positions.doubles, 1, 5000);
  // Reading the table again never finishes here, so the late answer after 5 seconds is the only
  // news. It comes too late to start a roll.
  host.resync = () => new Promise(() => {});
  await press('[data-identity^="endTurn"]');
  await vi.advanceTimersByTimeAsync(6000);
  expect(moves.map(({ type }) => type)).toEqual(["endTurn"]);
  await press('[data-identity^="roll"]');
  // The dice stop between 3.9 and 4.1 seconds, before the answer to this roll arrives at 5
  // seconds.
  await vi.advanceTimersByTimeAsync(3900);
  expect(find(".qeb-dice-rolling")).not.toBeNull();
  await vi.advanceTimersByTimeAsync(200);
  expect(find(".qeb-dice-rolling")).toBeNull();
});

it("keeps the first of two taps if the table is read meanwhile after a lost response", async () => {
  const { host, find, press } = await open(positions.estate, 1, 60_000);
  let answer = () => {};
  // `answer` does nothing until the table asks for the state again. From then on, it ends that
  // request at a moment chosen by the test.
  host.resync = () => new Promise((resolve) => (answer = () => resolve("unchanged")));
  await press('[data-identity^="roll"]');
  await vi.advanceTimersByTimeAsync(4000);
  await press('[data-mp="bank"]');
  const mortgage = '[data-kind="mortgage"][data-identity^="mortgage/5/"]';
  await press(mortgage);
  // The reply comes between the two taps. It says that nothing has changed, so the armed button
  // must stay armed.
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect(find(mortgage)!.hasAttribute("data-armed")).toBe(true);
});

it("shows the dice in the colour of the player who threw them", async () => {
  const { table, find, press, deliver, state } = await open(positions.estate, 1, 100);
  const [first, second] = table.cfg.seatColors;
  await press('[data-identity^="roll"]');
  await vi.advanceTimersByTimeAsync(1000);
  const { moveSeq } = state();
  const colorAfter = (moves: number, mainPlayer: PlayerId, phase: PropertyState["phase"]) => {
    // The dice are the same in each state, so their faces can't reveal a new roll. The table has
    // to go by the phase, the main player and the move number.
    const turn = { dice: [1, 3], turn: mainPlayer, mainPlayer, phase };
    const shown: PropertyState = { ...positions.estate, ...turn, moveSeq: moveSeq + moves };
    deliver(shown);
    return find(".monopoly-dice")!.style.getPropertyValue("--roller");
  };
  // Player 2 has the turn but hasn't rolled, so the dice still have the colour of player 1. After
  // a roll, in the phase "post", they change to that of player 2.
  expect(colorAfter(1, 2, "pre")).toBe(first);
  // The state with the roll was lost, so it wasn't animated.
  expect(colorAfter(3, 2, "post")).toBe(second);
  expect(colorAfter(4, 3, "pre")).toBe(second);
  // Others can't see whether the player has rolled before making an offer.
  expect(colorAfter(5, 3, "tradeDraft")).toBe(second);
});

it("gives the focus of the current space to the card that covers it", async () => {
  const { table } = await open(positions.estate);
  const readout = createReadout(document, () => {});
  // An element takes the focus only while it is in the document.
  document.body.append(readout.element);
  const [landing, card] = readout.element.querySelectorAll("button");
  landing!.focus();
  const receipts: PropertyState["receipts"] = [{ type: "card", player: 1, deck: "news", card: 3 }];
  readout.showCard(table.context({ ...positions.estate, receipts })!);
  expect(document.activeElement).toBe(card);
  readout.hideCard();
  expect(document.activeElement).toBe(landing);
});

it("doesn't promise another turn to a player who is detained by the last roll", async () => {
  const { find, deliver } = await open(positions.estate);
  const over: PropertyState = {
    ...positions.finished,
    moveSeq: positions.estate.moveSeq + 1,
    receipts: [{ type: "detained", player: 1 }],
  };
  deliver(over);
  await vi.advanceTimersByTimeAsync(0);
  expect(find('[data-el="fx"]')!.textContent).toBe("");
});

it("hides the drawn card when the final result appears", async () => {
  const { table, find, deliver } = await open(positions.estate);
  const receipts: PropertyState["receipts"] = [{ type: "card", player: 1, deck: "news", card: 3 }];
  table.showCard({ ...positions.estate, receipts });
  expect(find(".monopoly-cardshow")!.hidden).toBe(false);
  deliver({ ...positions.finished, moveSeq: positions.estate.moveSeq + 1 });
  await vi.advanceTimersByTimeAsync(0);
  expect(find(".monopoly-final")!.children).toHaveLength(1);
  expect(find(".monopoly-cardshow")!.hidden).toBe(true);
});

it("shows a drawn card until the next roll has reached its space", async () => {
  const { table, find, deliver } = await open(positions.estate);
  const receipts: PropertyState["receipts"] = [{ type: "card", player: 4, deck: "news", card: 3 }];
  table.showCard({ ...positions.estate, receipts });
  const { moveSeq } = positions.estate;
  const isHiddenAfter = (state: PropertyState, moves: number) => {
    deliver({ ...state, moveSeq: moveSeq + moves });
    return find(".monopoly-cardshow")!.hidden;
  };
  // This state brings a new card together with the space reached, so the card stays. The same
  // state without it, one move later, hides the card.
  const own = { ...positions.buy, receipts: [...positions.buy.receipts, ...receipts] };
  expect(isHiddenAfter(positions.estate, 1)).toBe(false);
  expect(isHiddenAfter(own, 2)).toBe(false);
  expect(isHiddenAfter(positions.buy, 3)).toBe(true);
});

it("lists the winner first after the other player has missed too many turns", async () => {
  const { find, raise } = await open(positions.doubles);
  // Just the event arrives, without a new state, so the order has to come from `rankings`: player
  // 2, Omid, before player 1.
  raise({ type: "match.ended", payload: { rankings: [2, 1], winnerId: 2, reason: "timeout" } });
  await vi.advanceTimersByTimeAsync(0);
  expect(find(".monopoly-standing strong")!.textContent).toContain("Omid");
});

it("doesn't mention a pending response while the move is animated", async () => {
  const { table, scene } = await open(positions.estate, 1, 5000);
  table.send({ type: "endTurn" });
  // Read twice: first while the answer is pending, then while the board is busy as well.
  const line = () => table.presentation().status(table.state!)?.text;
  expect(line()).toBe("ui.confirming");
  Object.assign(scene, { busy: true });
  expect(line()).toBeUndefined();
});

it("announces on the board only what the line above it doesn't say", async () => {
  const { find, deliver } = await open(positions.estate);
  const { moveSeq } = positions.estate;
  const receipts: PropertyState["receipts"] = [{ type: "detained", player: 1 }];
  const asideText = (phase: PropertyState["phase"]) => {
    const state: PropertyState = { ...positions.estate, phase, receipts, moveSeq: moveSeq + 1 };
    deliver(state);
    return find(".monopoly-aside")!.textContent;
  };
  // The calls run from left to right, and both states have the same `moveSeq`. Just the phase
  // differs, so it alone decides whether the receipt is repeated.
  expect([asideText("pre"), asideText("post")]).toEqual(["ui.receiptYou.detained", ""]);
});

it.each([
  ["stops when no answer comes in time", 6000, null, 1],
  ["stops when it is cancelled meanwhile", 2000, '[data-identity^="tradeCancel"]', 1],
  ["goes on when a disabled deed is tapped", 2000, '[data-identity^="tradeDeed"]', 3],
  ["goes on when the pane is closed", 2000, '[data-action="close-sheet"]', 3],
])("sending an offer %s", async (_, lateMs, tapped, sent) => {
  // An offer takes three moves. At 2 seconds per answer they need about 6 seconds, while an answer
  // after 6 seconds is too late and leaves just the first move.
  const { table, find, press, moves } = await open(positions.offer, 1, lateMs);
  await press('[data-mp="bargain"]');
  const field = find<HTMLInputElement>('[data-amount="tradeCash"]')!;
  field.value = "250";
  field.dispatchEvent(new Event("input", { bubbles: true }));
  await press('[data-mp="send-offer"]');
  await vi.advanceTimersByTimeAsync(1000);
  // All buttons are disabled while the move is pending.
  expect(find('.monopoly-panel [data-mp]:not([aria-disabled="true"])')).toBeNull();
  expect(find(".monopoly-title")!.textContent).toBe("ui.confirming");
  // The tap comes 1 second after the first move, before its answer. The buttons have
  // `aria-disabled`, not `disabled`, so the click still reaches the table: cancelling ends the
  // series, though it isn't sent as a move itself.
  if (tapped) await press(`.monopoly-panel ${tapped}`);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([moves.length, table.pending]).toEqual([sent, false]);
});

it("lets the player read the deeds while a move is pending", async () => {
  const { find, press } = await open(positions.estate, 1, 3000);
  await press('[data-identity^="roll"]');
  await press('[data-mp="tools"]');
  await press('.monopoly-panel [data-mp="book"]');
  // Half of the 3 seconds, so the roll is still unanswered during the checks that follow.
  await vi.advanceTimersByTimeAsync(1500);
  const title = () => find(".monopoly-title")!.textContent;
  expect(title()).toBe("ui.pane.book");
  find('[data-filter="mine"]')!.focus();
  await press('[data-filter="mine"]');
  // Tapping the filter may redraw the list, so the focus has to be on the filter that is now
  // pressed.
  expect(document.activeElement!.getAttribute("aria-pressed")).toBe("true");
  await press('.monopoly-panel [data-mp="inspect"][data-pos="5"]');
  expect(find('[data-identity^="mortgage/5/"]')!.getAttribute("aria-disabled")).toBe("true");
  // The pending move is mentioned here because this pane has a button that it locks. The list of
  // deeds above has none, so its title stays plain.
  expect(title()).toMatch(/^board\.\w+.+ui\.confirming$/);
});

it("says who decides about the last house", async () => {
  const { find, press } = await open(positions.lastHouse, 2);
  await press('[data-mp="auction"]');
  expect(find(".monopoly-panel")!.textContent).toContain("ui.auctionWaiting");
});

it("closes the list of trade partners at the end of the turn", async () => {
  const { find, press, deliver } = await open(positions.estate);
  await press('[data-mp="tools"]');
  await press('.monopoly-panel [data-mp="bargain"]');
  const { moveSeq } = positions.estate;
  // A newer state that still leaves the turn to player 1, so the list must survive it. It closes
  // when the turn passes to player 2.
  const repeated: PropertyState = { ...positions.estate, moveSeq: moveSeq + 1 };
  deliver(repeated);
  expect(find(".monopoly-partner")).not.toBeNull();
  const passed: PropertyState = { ...repeated, moveSeq: moveSeq + 2, turn: 2, mainPlayer: 2 };
  deliver(passed);
  expect(find(".monopoly-panel")).toBeNull();
});

it("keeps the player's own offer if a state has none, and reads the table again", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const { table, host, deliver } = await open(positions.offer);
  Object.assign(host, { resync });
  const hidden = { ...rules.forPublic!(positions.offer), moveSeq: positions.offer.moveSeq + 1 };
  deliver(hidden);
  deliver(hidden);
  // The same state arrives twice, but one request is enough.
  expect(resync).toHaveBeenCalledOnce();
  expect(table.state!.trade).not.toBeNull();
});

it("keeps the offer locked until the player's own view contains the last change", async () => {
  const { press, moves, deliver } = await open(positions.offer, 1, 3000);
  await press('[data-mp="bargain"]');
  const deed = '.monopoly-panel [data-identity^="tradeDeed"]';
  await press(deed);
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  // Works out the result of the sent move apart from the table, whose own answer is still 3
  // seconds away.
  const next = rules.applyMove(positions.offer, 1, moves[0]!, random);
  // The public view has the new move number but not the player's own terms, so a second tap must
  // not send anything yet. The player's view of the same state unlocks the offer.
  deliver(rules.forPublic!(next));
  await press(deed);
  expect(moves).toHaveLength(1);
  deliver(rules.forPlayer!(next, 1));
  await press(deed);
  expect(moves).toHaveLength(2);
});

it("keeps the pane open for a counter-offer whose terms arrive later", async () => {
  const { find, press, deliver } = await open(positions.counteredOffer);
  await press('[data-mp="bargain"]');
  const title = find(".monopoly-title");
  const { moveSeq, trade } = positions.counteredOffer;
  const countering = { ...positions.counteredOffer, phase: "tradeDraft", moveSeq: moveSeq + 1 };
  const hidden = { ...countering, trade: null };
  deliver(hidden);
  // The same title element shows that the pane was kept and not closed and opened again.
  expect(find(".monopoly-title")).toBe(title);
  // Has the same `moveSeq` as the state without terms, so the table must accept it although it
  // isn't newer.
  const shown: PropertyState = { ...positions.offer, moveSeq: moveSeq + 1, trade };
  deliver(shown);
  expect(find(".monopoly-panel .monopoly-terms")).not.toBeNull();
});

it("spectators see what happens, but no buttons to play", async () => {
  // Player 2 has no buttons here because it is the turn of player 1. The second half checks the
  // same for somebody who has no seat.
  const { table, deliver, find } = await open(positions.estate, 2);
  expect(find("[data-mp=intent]")).toBeNull();
  Object.assign(table.host!.match, { spectating: true, myPlayerId: null });
  deliver(rules.forPublic!(positions.auction));
  expect(find("[data-mp=intent]")).toBeNull();
  // A spectator still reads which station is being auctioned.
  expect(find(".monopoly-landing")!.textContent).toContain("board.tehranparsStation");
});
