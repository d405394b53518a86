// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { systemClock } from "@/core/clock";
import type { GameEvent, TablePresentation } from "../contract";
import type { GameState } from "../rules/state";
import type { BoardScene } from "../scene/boardScene";
import { BoardModule } from "./boardModule";
import { mountWithoutEngine, tap, type testHost } from "./testTable";
import type { StateChange } from "./turns";

/**
 * The smallest concrete module that the tests can mount. It adds no rules of its own: it records
 * what it is told in `shown` and passes the base class's answers through, so what the tests
 * observe comes from `BoardModule`.
 */
class Board extends BoardModule<GameState, BoardScene<GameState, string>> {
  /**
   * Kinds of change in the order of the `show` calls. `open` delivers a state at once, so the list
   * already starts with "jumped" when a test takes over.
   */
  readonly shown: StateChange[] = [];

  shellConfig() {
    return { boardWidth: 1, boardHeight: 1, sfxFiles: {}, seatColors: [], seatDark: [] };
  }
  /**
   * The scene comes from `mountWithoutEngine`, so reaching this method fails the test instead of
   * quietly building a second scene.
   */
  createScene(): never {
    throw new Error("The scene is not asked for.");
  }
  /**
   * Turns the tap lock into a visible word. The tests read "open" or "closed" from the arguments
   * of `applyHints` and `applyState` to learn whether `mayAct` held when the hints were computed.
   */
  override hintsFor(state: GameState) {
    return this.mayAct(state) ? "open" : "closed";
  }
  show(_state: GameState, change: StateChange) {
    this.shown.push(change);
  }
  describe(): TablePresentation<GameState> {
    return {
      ...this.presentationBase(),
      seats: ({ players }) => players.map((playerId, seat) => ({ seat, playerId })),
      activeSeats: (state) => this.seatsOnTurn(state),
      status: () => null,
      outcome: (state) => this.outcomeOf(state, state.endReason ?? ""),
    };
  }
}

/**
 * Mounts a board and delivers a first state, so later deliveries are compared with a known one.
 * Tests that count calls must include this delivery: one `applyState` call exists before they do
 * anything.
 */
async function open(options?: Parameters<typeof testHost>[0], state?: Partial<GameState>) {
  const play = await mountWithoutEngine(new Board(), options);
  play.deliver(state);
  return play;
}

// The fake clock must be in place before a board is mounted, so that the timers the table starts
// are the ones that `advanceTimersByTimeAsync` moves.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

// Each row changes a state whose `moveSeq` is 4. Only 4 to 5 in normal play is "moved"; 4 to 6 is
// "jumped". A changed phase with the same number is also a jump, and so is a resignation that does
// raise the number to 5.
it.each<[string, Partial<GameState>, StateChange]>([
  ["one action further", { moveSeq: 5 }, "moved"],
  ["the same again", {}, "repeated"],
  ["two actions further", { moveSeq: 6 }, "jumped"],
  ["a resignation", { phase: "finished", turn: null, winner: 2 }, "jumped"],
  ["a phase that ended by its clock", { phase: "reveal" }, "jumped"],
  ["a surrender that counts", { moveSeq: 5, phase: "finished", endReason: "resign" }, "jumped"],
])("tells %s", async (_, next, change) => {
  const { table, scene, deliver } = await open({}, { moveSeq: 4 });
  deliver({ moveSeq: 4, ...next });
  expect(table.shown).toEqual(["jumped", change]);
  // A repeated state must not interrupt an animation.
  expect(scene.applyState).toHaveBeenCalledTimes(change === "repeated" ? 1 : 2);
  // The second argument is true only for a single step forward. In the repeated case no new call
  // was made, so this reads the call for the first state, which was a jump and therefore has
  // false.
  expect(scene.applyState?.mock.lastCall?.[1]).toBe(change === "moved");
});

it("draws a move that arrives before its answer only once, with taps unlocked", async () => {
  const { table, scene, deliver } = await open();
  table.play({ type: "roll" });
  // No `answers` is given and the command's own promise stays pending, so this state alone has to
  // release the lock and count as the move.
  deliver({ moveSeq: 1 });
  expect(scene.applyState?.mock.lastCall?.[2]).toBe("open");
  expect(table.shown).toEqual(["jumped", "moved"]);
});

it("unlocks the board after a refusal without a reason", async () => {
  const { table, scene, answers } = await open();
  table.play({ type: "roll" });
  expect(scene.applyHints?.mock.lastCall).toEqual(["closed"]);
  answers[0]!.resolve("refused");
  // Advancing by 0 ms passes no time but lets the promise callbacks of the refusal run.
  await vi.advanceTimersByTimeAsync(0);
  expect(scene.applyHints?.mock.lastCall).toEqual(["open"]);
  expect(scene.clearPending).toHaveBeenCalled();
  expect(table.els.toast?.textContent).toBe("");
});

it("takes an unconfirmed move back as soon as taps work again, and only then", async () => {
  // A placeholder until the table calls `resync`; from then on it holds that promise's resolver,
  // so the test decides when the check ends.
  let conclude = (_: "unchanged") => {};
  const resync = () => new Promise<"unchanged">((resolve) => (conclude = resolve));
  const { table, scene } = await open({ resync });
  table.play({ type: "roll" });
  // Together with the next 100 ms this brackets the limit: the pending move is still drawn at 3900
  // ms, and at 4000 ms it has been taken back and taps work.
  await vi.advanceTimersByTimeAsync(3900);
  expect(scene.clearPending).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(100);
  expect(table.guardTap(table.state!)).toBe(true);
  expect(scene.clearPending).toHaveBeenCalledOnce();
  // By now, the player may be making another move.
  conclude("unchanged");
  await vi.advanceTimersByTimeAsync(0);
  // The late result must not clear a second time, since that would wipe a move begun after taps
  // were unlocked.
  expect(scene.clearPending).toHaveBeenCalledOnce();
});

it("is busy until a move is answered and drawn, but reports a slow response", async () => {
  const { table, scene, deliver } = await open();
  const isBusy = () => table.presentation().isBusy!();
  // The values lie on either side of one second. After 900 ms without an answer the table still
  // counts as busy; after 1100 ms it no longer does, so that the delay can be reported. Both
  // rounds then end with the same drawing phase.
  for (const patienceMs of [900, 1100]) {
    table.play({ type: "move" });
    await vi.advanceTimersByTimeAsync(patienceMs);
    expect(isBusy()).toBe(patienceMs < 1000);
    // The scene still shows the old state while the new one arrives, as in the middle of an
    // animation.
    Object.assign(scene, { busy: true, shownState: table.state });
    // `commandSeq` is the number of the latest command, so this marks the state as the answer to
    // the move just played.
    deliver({ moveSeq: table.state!.moveSeq + 1 }, { answers: table.commandSeq });
    const flight = new Promise((land) => setTimeout(land, 300));
    void table.awaitMotion(flight);
    // The scene is done, but the 300 ms flight given to `awaitMotion` is not. Either one is enough
    // to keep the table busy.
    Object.assign(scene, { busy: false });
    expect(isBusy()).toBe(true);
    await vi.advanceTimersByTimeAsync(300);
    expect(isBusy()).toBe(false);
  }
});

describe("a button that changes", () => {
  const place = { clientX: 90, clientY: 600 };

  /** A table with one button, whose text is `label` as soon as the board rests; hidden without it. */
  async function openWithButton(before: string) {
    const play = await open();
    const { table, deliver } = play;
    const button = table.el("button");
    table.root!.append(button);
    // Stands in for the real click handling, so the count shows which taps were let through.
    const pressed = vi.spyOn(table, "handleClick").mockReturnValue();
    let label = before;
    const draw = () => {
      button.replaceChildren(label);
      button.hidden = !label;
    };
    draw();
    // Draws at once if nothing moves; otherwise the old label stays until `onBoardRest` draws the
    // new one. This gives the two moments at which a button can change under a finger.
    table.show = () => table.isMoving() || draw();
    vi.spyOn(table, "onBoardRest").mockImplementation(draw);
    // Changes the label along with a new state. The motion must be registered before the delivery,
    // or `show` would find the table at rest and redraw too early. Advancing by `movingMs` then
    // ends the motion, so the new label is in place when the promise resolves.
    const move = (next: string, movingMs: number) => {
      label = next;
      if (movingMs > 0) {
        void table.awaitMotion(new Promise((land) => setTimeout(land, movingMs)));
      }
      deliver({ moveSeq: table.state!.moveSeq + 1 }, { answers: table.commandSeq });
      return vi.advanceTimersByTimeAsync(movingMs);
    };
    return { ...play, button, pressed, move };
  }

  it.each([
    ["with a new state", 0],
    ["when the board comes to rest", 1500],
  ])("%s ignores taps that nobody can have meant for it", async (_, movingMs) => {
    const { button, pressed, move } = await openWithButton("Roll");
    await move("Buy", movingMs);
    // A late tap, and the second half of a late double tap.
    for (const afterMs of [165, 150]) {
      // The waits add up: the taps land 165 ms and 315 ms after the label changed, and both are
      // ignored. After another 400 ms, at 715 ms, a tap counts again.
      await vi.advanceTimersByTimeAsync(afterMs);
      tap(button, place);
      // Compares the clicks let through with the presence of the `data-ignored` attribute, so a
      // tap must be both dropped and marked as dropped.
      expect([pressed.mock.calls.length, "ignored" in button.dataset]).toEqual([0, true]);
    }
    await vi.advanceTimersByTimeAsync(400);
    tap(button, place);
    expect([pressed.mock.calls.length, "ignored" in button.dataset]).toEqual([1, false]);
  });

  it("counts at once for keyboards and screen readers", async () => {
    const { button, pressed, move } = await openWithButton("Roll");
    await move("Buy", 0);
    // `click()` fires a click without a pointer press, as keyboards and assistive tools do. Such a
    // click can't be a late tap meant for the old label.
    button.click();
    expect(pressed).toHaveBeenCalledOnce();
  });

  // A label that differs only in its number keeps its meaning, so "Roll (2)" turning into "Roll
  // (1)" blocks nothing. An empty label hides the button, so in the second row there was no
  // earlier button that the tap could have been meant for.
  it.each([
    ["keeps its meaning", "Roll (2)", "Roll (1)"],
    ["appears where there was none", "", "Roll"],
  ])("counts at once if it %s", async (_, before, label) => {
    const { button, pressed, move } = await openWithButton(before);
    await move(label, 0);
    tap(button, place);
    expect(pressed).toHaveBeenCalledOnce();
  });

  it("counts at once if it appears beside others that stay", async () => {
    const { table, button, pressed, move } = await openWithButton("");
    table.root!.append(table.el("button", { text: "Trade" }));
    await move("Roll", 0);
    tap(button, place);
    expect(pressed).toHaveBeenCalledOnce();
  });

  it("counts at once if a tap has brought it since the table was redrawn", async () => {
    const { table, button, pressed, move } = await openWithButton("Draw");
    await move("Draw", 0);
    // This tap comes after the redraw, so the change to "Play" is taken as the player's doing. The
    // button then counts 150 ms later, a delay at which a change that came by itself would still
    // be ignored.
    tap(table.els.board!, { clientY: 100 });
    button.replaceChildren("Play");
    await vi.advanceTimersByTimeAsync(150);
    tap(button, place);
    expect(pressed.mock.lastCall).toEqual([button]);
  });

  it("is ignored if its layer has just opened by itself", async () => {
    const { table, pressed, move } = await openWithButton("Roll");
    // Replaces the redraw set up by `openWithButton`: when the board rests, a sheet opens. The
    // button's label never changes here, so it is the new layer that makes the tap ignored.
    vi.spyOn(table, "onBoardRest").mockImplementation(() =>
      table.showSheet("<button>Accept</button>"),
    );
    await move("Roll", 1000);
    const accept = table.els.sheet!.querySelector("button")!;
    tap(accept, place);
    expect(pressed).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(500);
    tap(accept, place);
    expect(pressed).toHaveBeenCalledOnce();
  });

  it("is never measured before the table is redrawn, which could force a layout", async () => {
    const { move } = await openWithButton("Roll");
    // Spying on the prototypes catches reads on any element. The spies are set after the table is
    // open, so measuring during setup doesn't count.
    const measures = [
      vi.spyOn(HTMLElement.prototype, "offsetWidth", "get"),
      vi.spyOn(Element.prototype, "getBoundingClientRect"),
    ];
    await move("Buy", 1000);
    for (const measure of measures) expect(measure).not.toHaveBeenCalled();
  });

  it("counts at once if the player's own tap has just brought it", async () => {
    const { table, button, pressed, move } = await openWithButton("Draw");
    tap(table.els.board!, { clientY: 100 });
    table.play({ type: "move" });
    await vi.advanceTimersByTimeAsync(50);
    // The label changes 150 ms after the player's tap on the board. Because that tap led to the
    // move, the new button works without a pause.
    await move("Pass", 100);
    tap(button, place);
    expect(pressed.mock.lastCall).toEqual([button]);
  });
});

it("warns the player on turn even while the previous move is animated", async () => {
  const { table, scene, hostCalls, deliver } = await open({}, { turn: 2 });
  // Both deliveries below pass this same object, so moving its deadline affects the ones that
  // follow.
  const clock = { deadline: systemClock.now() + 20_000, turnSeconds: 20 };
  const play = async (turn: number) => {
    // Each state arrives while the previous one is still being animated, and the board comes to
    // rest only afterwards. The warning must survive that order.
    Object.assign(scene, { busy: true, shownState: table.state });
    deliver({ moveSeq: table.state!.moveSeq + 1, turn }, clock);
    Object.assign(scene, { busy: false });
    table.onBoardRest();
  };
  await play(1);
  await play(2);
  await vi.advanceTimersByTimeAsync(20_000);
  // The player's turn passed to seat 2 before its time ran out, so the warning scheduled for it
  // must be gone.
  expect(hostCalls).not.toContainEqual(["haptic", "light"]);
  // The clock has reached the old deadline, so adding 20 seconds gives the new turn its full time.
  clock.deadline += 20_000;
  await play(1);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(hostCalls).toContainEqual(["haptic", "light"]);
});

it("keeps the final notice if the last state arrives twice", async () => {
  const { table, deliver } = await open();
  const over = { moveSeq: 1, phase: "finished", turn: null, winner: 1 };
  table.showError("errors.not_your_turn");
  table.show = (_, change) => {
    if (change === "moved") table.showNotice("Checkmate!", "king");
  };
  deliver(over);
  // The second delivery is "repeated", so `show` does not announce the notice again. The text can
  // be there at the end only if neither the repetition nor the rest clears it.
  deliver(over);
  table.onBoardRest();
  expect([table.els.fx?.textContent, table.els.toast?.textContent]).toEqual(["Checkmate!", ""]);
});

it("keeps the board's highlight until the last move has been shown", async () => {
  const { table, scene, deliver } = await open();
  table.show = ({ turn }) => table.setTurnColor(0, turn !== null);
  deliver({ moveSeq: 1 });
  const isLive = () => table.els.board!.classList.contains("qeb-board--live");
  Object.assign(scene, { busy: true, shownState: table.state });
  deliver({ moveSeq: 2, phase: "finished", turn: null, winner: 1 });
  expect(isLive()).toBe(true);
  Object.assign(scene, { busy: false });
  // `onBoardRest` is not called here: the table itself has to notice that the scene is no longer
  // busy and show the end.
  await vi.advanceTimersByTimeAsync(0);
  expect(isLive()).toBe(false);
});

it("hides the end from the first `show` of the last move, which may start its animation", async () => {
  const { table, deliver } = await open();
  const hidden: boolean[] = [];
  // Collects the answer at each call. The final state is shown twice: first with the end hidden,
  // then, once the board rests, with it revealed.
  table.show = () => void hidden.push(table.hidesEnd());
  deliver({ moveSeq: 1, phase: "finished", turn: null, winner: 1 });
  await vi.advanceTimersByTimeAsync(0);
  expect(hidden).toEqual([true, false]);
});

describe("the places of four", () => {
  const players = [1, 2, 3, 4];
  const ended = (payload: object) => ({ type: "match.ended", payload }) as GameEvent;

  it("are read from the state", async () => {
    const { table } = await open({}, { players });
    // `tiers` holds the sizes of the groups along `rankings`. With [3, 4, 2, 1] and [1, 2, 1],
    // player 3 is first, 4 and 2 share the next place, and 1 is last. The sizes add up to the
    // number of players.
    const over = { phase: "finished", turn: null, winner: 3, rankings: [3, 4, 2, 1] };
    const outcome = table.presentation().outcome({ ...table.state!, ...over, tiers: [1, 2, 1] });
    expect(outcome).toMatchObject({ ranking: [3, 4, 2, 1], tiers: [1, 2, 1], draw: false });
  });

  it.each([
    ["one winner", { winnerId: 3 }, { ranking: [3, 4, 2, 1] }],
    ["a shared first place", { winnerId: null, tiers: [2, 1, 1] }, { tiers: [2, 1, 1] }],
    ["nobody ahead", { winnerId: null }, { draw: true }],
  ])("are calculated for a match that was abandoned, with %s", async (_, payload, outcome) => {
    const { table, raise } = await open({}, { players });
    // No finished state is delivered, so the result has to come from this event. Without a winner,
    // `tiers` tells a shared first place from a draw: [2, 1, 1] puts 3 and 4 together at the top,
    // and no tiers means that nobody is ahead.
    raise(ended({ rankings: [3, 4, 2, 1], ...payload }));
    expect(table.presentation().outcome(table.state!)).toMatchObject(outcome);
  });
});

describe("a second tap", () => {
  const press = ({ root }: Board, clientX: number, timeStamp: number, at: Element = root!) => {
    const event = new PointerEvent("pointerdown", { clientX, clientY: 50, bubbles: true });
    // `timeStamp` is read-only on events, so it is redefined on this one. That lets a test set the
    // gap between two presses without advancing the clock.
    at.dispatchEvent(Object.defineProperty(event, "timeStamp", { value: timeStamp }));
  };

  /**
   * Plays a move by a press, then presses again at `x`. Returns whether that may be a move, and
   * what the player is told.
   */
  async function tapTwice(me: number | null, afterMs: number, x: number, turn = 2) {
    const { table, deliver } = await open({ me: { myPlayerId: me } });
    press(table, 50, 1000);
    table.play({ type: "move" });
    deliver({ moveSeq: 1, turn }, { answers: 1 });
    press(table, x, 1000 + afterMs);
    // The order matters: `guardTap` is what puts up the message, so the toast must be read after
    // it.
    return { allowed: table.guardTap(table.state!), said: table.els.toast?.textContent };
  }

  it("doesn't block the keyboard afterwards", async () => {
    const { table, deliver } = await open({ me: { myPlayerId: null } });
    press(table, 50, 1000);
    table.play({ type: "move" });
    deliver({ moveSeq: 1, turn: 2 }, { answers: 1 });
    press(table, 50, 1250);
    expect(table.guardTap(table.state!)).toBe(false);
    // A key press ends the block left by the double tap, although no time has passed, because it
    // can't be the second half of a tap.
    document.body.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
    expect(table.guardTap(table.state!)).toBe(true);
  });

  it("asks to wait for the turn only until it is the player's turn", async () => {
    const { table, deliver } = await open({ me: { myPlayerId: 1 } });
    deliver({ moveSeq: 1, turn: 2 });
    table.guardTap(table.state!);
    expect(table.els.toast?.textContent).toBe("errors.not_your_turn");
    await vi.advanceTimersByTimeAsync(500);
    expect(table.els.toast?.textContent).toBe("errors.not_your_turn");
    // Here the message goes because the turn has arrived, not because of its age: it was still
    // there after the same 500 ms while the other player was on turn.
    deliver({ moveSeq: 2, turn: 1 });
    await vi.advanceTimersByTimeAsync(500);
    expect(table.els.toast?.textContent).toBe("");
  });

  it("reports an unconfirmed move only until the move is confirmed", async () => {
    // Never settles, so the move stays unconfirmed until a state is delivered.
    const resync = () => new Promise<never>(() => {});
    let isDelayed: boolean | undefined;
    // Keeps what the shell was last told. If the table changed its answer without calling this,
    // the old value would remain and the test would fail.
    const refreshPresentation = () => {
      isDelayed = table.presentation().isDelayed?.();
    };
    const play = await open({ me: { myPlayerId: 1 }, resync, refreshPresentation });
    const { table, deliver } = play;
    table.play({ type: "move" });
    await vi.advanceTimersByTimeAsync(3500);
    expect(isDelayed).toBe(true);
    await vi.advanceTimersByTimeAsync(1000);
    // The shell no longer says that the move is being confirmed.
    expect(isDelayed).toBe(false);
    expect(table.els.toast?.textContent).toBe("errors.unconfirmed");
    deliver({ moveSeq: 1, turn: 2 });
    await vi.advanceTimersByTimeAsync(500);
    expect(table.els.toast?.textContent).toBe("");
  });

  // The columns are the gap in milliseconds and the position of the second press; the first is at
  // 50. So 55 is 5 pixels away and 150 is 100. Only a press that is both soon and near counts as a
  // double tap.
  it.each([
    ["of a double tap", 250, 55, false],
    ["later", 600, 55, true],
    ["elsewhere", 250, 150, true],
  ])(
    "%s reports that the first move is still being sent: %d ms, %d px, %s",
    async (_, ms, x, delayed) => {
      const { table } = await open();
      press(table, 50, 1000);
      table.play({ type: "move" });
      press(table, x, 1000 + ms);
      // The unanswered move blocks the tap in every row. What differs is whether the tap is taken
      // as impatience and makes the table report the delay.
      expect(table.guardTap(table.state!)).toBe(false);
      expect(table.presentation().isDelayed?.()).toBe(delayed);
    },
  );

  it.each([
    ["the second half of a double tap", 250, 55, false],
    ["later", 600, 55, true],
    ["elsewhere", 250, 150, true],
  ])("a press that uncovers the board plays nothing: %s", async (_, ms, x, isMove) => {
    const { table } = await open();
    // The first press lands on the body, so it doesn't pass through the table's root, as when
    // something covers the board. The table still has to remember it to recognise the second half.
    press(table, 50, 1000, document.body);
    press(table, x, 1000 + ms);
    expect(table.guardTap(table.state!)).toBe(isMove);
  });

  it("tells the shell while a dialog is open", async () => {
    const { table } = await open();
    const seen = [false, true, false].map((isOpen) => {
      if (isOpen) table.showSheet("<p>rules</p>");
      else table.closeSheet();
      return table.presentation().hasDialog?.();
    });
    expect(seen).toEqual([false, true, false]);
  });

  it("reports nothing once the live channel has delivered the move", async () => {
    const { table, deliver } = await open({ me: { myPlayerId: 1 } });
    table.play({ type: "move" });
    await vi.advanceTimersByTimeAsync(1500);
    expect(table.presentation().isDelayed?.()).toBe(true);
    deliver({ moveSeq: 1, turn: 2 });
    expect(table.presentation().isDelayed?.()).toBe(false);
  });

  // The columns are the player, the gap, the position, the seat then on turn, whether the tap may
  // be a move, and the message. A null player shares the device, so a tap may serve whoever is on
  // turn. A double tap is dropped without a message even off turn; only a later tap there is told
  // to wait.
  it.each([
    ["on the square just played is not the next player's", null, 250, 55, 2, false, ""],
    ["there is no attempt off turn", 1, 250, 55, 2, false, ""],
    ["elsewhere is", null, 250, 150, 2, true, ""],
    ["later is", null, 600, 55, 2, true, ""],
    ["of a player who goes on is no further move", 1, 250, 55, 1, false, ""],
    ["off turn later is told so", 1, 600, 55, 2, false, "errors.not_your_turn"],
  ])("%s", async (_, me, afterMs, x, turn, allowed, said) => {
    expect(await tapTwice(me, afterMs, x, turn)).toEqual({ allowed, said });
  });
});

// Rows give the identity, the state, who has already chosen, and the player expected to act. On a
// shared device player 1 is passed over in favour of 2, the one on turn; a spectator never gets to
// act.
it.each([
  ["who has not chosen", {}, {}, [], 1],
  ["who has chosen", {}, {}, [1], null],
  ["whose phone is shared", { myPlayerId: null }, { turn: 2 }, [], 2],
  ["who only watches", { myPlayerId: null, spectating: true }, {}, [], null],
  ["after the end", {}, { phase: "finished" }, [], null],
])("finds a player without the turn %s", async (_, me, state, chosen, player) => {
  const { table } = await open({ me }, { turn: null, ...state });
  const owes = (who: number) => !(chosen as number[]).includes(who);
  expect(table.freeActor(table.state!, owes)).toBe(player);
  if (player) table.send({ type: "choose" });
  // `owes` still says that the player has to choose, so the null comes from the table remembering
  // the command just sent. This prevents a second choice before the answer.
  expect(table.freeActor(table.state!, owes)).toBeNull();
});

it("reports to the shell only if the first state can't be drawn", async () => {
  const onBoardFailure = vi.fn();
  const table = new Board();
  const fault = new Error("no such cell");
  // Replaced before mounting, so that the very first state fails to draw. `open` can't be used
  // here, as it creates its own board.
  table.show = () => {
    throw fault;
  };
  const { deliver } = await mountWithoutEngine(table, { onBoardFailure });
  deliver();
  expect(onBoardFailure.mock.calls).toEqual([[fault]]);
});
