// @vitest-environment happy-dom
import { afterEach, describe, expect, it, onTestFinished, vi } from "vitest";
import { heldSideways } from "@/core/heldSideways";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applyLanguage } from "@/i18n/language";
import { playSteps } from "../playSteps";
import { botTables } from "./botPlay";
import { localTables } from "./localPlay";
import type { SeatedView } from "./seatedView";
import { closingRules, phasedRules, place, plainRules, TURN_MS } from "./testRules";
import { BOT_THINKS_MS, createDevice, leaveTables } from "./testTable";

/**
 * Names both the save in `device.stored` and the table's entry in `device.held`.
 */
const SLOT = "tarnivo.bot.tictactoe.2";

const profile = DEVICE_PROFILES.tictactoe!;
const kind = () => botTables("tictactoe", 2, "expert");
/**
 * Flattens the rows into one list of cells. A cell holds null or the number of the seat that
 * marked it; the bot has seat 2.
 */
const marks = ({ state }: SeatedView) => (state as unknown as { board: unknown[][] }).board.flat();
const countMarks = (view: SeatedView) => marks(view).filter((mark) => mark !== null).length;

/**
 * `document.hidden` is a getter, so it is replaced by a spy. The event has to follow, because
 * changing the value alone notifies nobody.
 */
function setHidden(hidden: boolean): void {
  vi.spyOn(document, "hidden", "get").mockReturnValue(hidden);
  document.dispatchEvent(new Event("visibilitychange"));
}

// Tables are left first, so none of them reacts to the reset. `heldSideways` is shared by all
// tests in this file and would otherwise stay set after a failed one.
afterEach(() => {
  leaveTables();
  heldSideways.set(false);
  vi.restoreAllMocks();
});

describe("a game against a bot", () => {
  it("reports its end after the last move has been painted", async () => {
    const device = createDevice();
    await device.open(kind());
    // Three rounds leave the player one mark short: row 0 is filled in columns 0 to 2, and the bot
    // answers after each move. Column 3 then wins with four in a row.
    for (const col of [0, 1, 2]) {
      await device.play(place(0, col));
      await device.clock.advance(BOT_THINKS_MS);
    }
    // The listener is removed when the test finishes, even if an expectation fails, so that later
    // games don't reach it.
    const onEnd = vi.fn();
    onTestFinished(playSteps.add(({ step }) => void (step === "ended" && onEnd())));
    await device.play(place(0, 3));
    // `play` resolves before the final position is painted, so the end must not have been reported
    // yet.
    expect(onEnd).not.toHaveBeenCalled();
    await vi.waitFor(() => expect(onEnd).toHaveBeenCalledOnce());
  });

  it("continues after a reload, can be won, and is followed by a new game", async () => {
    const device = createDevice();
    let session = await device.open(kind());
    expect(session.view.get()).toMatchObject({ status: "ready", save: "saved", turnSeat: 1 });
    for (const col of [0, 1, 2]) {
      expect(await device.play(place(0, col))).toBe("accepted");
      await device.clock.advance(BOT_THINKS_MS);
    }
    // One bot mark for each of the three rounds. This position is compared with the one after
    // reopening.
    const before = marks(session.view.get());
    expect(before.filter((mark) => mark === 2)).toHaveLength(3);

    // Leaving and opening the same kind of table stands for a reload: the second session has to
    // get everything from the save.
    session.leave();
    session = await device.open(kind());
    expect(marks(session.view.get())).toEqual(before);
    expect(session.game()?.table.level).toBe("expert");
    await device.play(place(0, 3));
    expect(session.view.get().result).toMatchObject({ rankings: [1, 2], draw: false });
    // The bot was asked once after each of the first three moves. Neither the reload nor the
    // winning move asks it again.
    expect(device.asked).toHaveLength(3);

    // A finished game isn't resumed, so opening the table once more gives an empty board without a
    // result.
    session.leave();
    session = await device.open(kind());
    expect(session.view.get().result).toBeNull();
    expect(countMarks(session.view.get())).toBe(0);
  });

  it("answers a legal move with the new state, and an illegal one with the reason", async () => {
    const device = createDevice();
    await device.open(kind());
    const { states, events } = device.board;
    // The 7 is the number of the player's command, which comes back as `answers` in the meta data
    // of the state, the second item of each entry in `states`.
    const seen = await device.play(place(0, 0), 7).then(() => states.at(-1)?.[1]);
    // A game against a bot has no turn clock here, hence the null deadline and 0 seconds.
    expect(seen).toMatchObject({ answers: 7, seq: 1, deadline: null, turnSeconds: 0 });
    // It is the bot's turn, so the move is refused without an event. The move onto an occupied
    // cell further down is made on the player's own turn and does send the reason.
    expect(await device.play(place(0, 1))).toBe("refused");
    expect(events).toEqual([]);

    await device.clock.advance(BOT_THINKS_MS);
    expect(await device.play(place(0, 0))).toBe("refused");
    expect(events).toEqual([{ type: "illegal_move", payload: { key: "errors.cell_occupied" } }]);
    // A resync repeats the last state. Without removing `answers`, the board could take it for a
    // second reply to a command.
    await device.board.host.resync?.();
    expect(states.at(-1)?.[1]).not.toHaveProperty("answers");
  });

  it("pauses the bot while the page is hidden, and then asks it again", async () => {
    const device = createDevice();
    const session = await device.open(kind());
    await device.play(place(0, 0));
    await device.clock.advance(BOT_THINKS_MS / 2);
    expect(session.view.get().thinking).toEqual([2]);
    // Hidden halfway through the bot's thinking time. A whole minute then passes, and the only
    // mark is still the player's.
    setHidden(true);
    await device.clock.advance(60_000);
    expect(countMarks(session.view.get())).toBe(1);
    setHidden(false);
    // The bot gets its full thinking time again, not just the remaining half.
    await device.clock.advance(BOT_THINKS_MS);
    expect(countMarks(session.view.get())).toBe(2);
    // The second request has the same position and seed as the first, so hiding the page can't be
    // used to get a different bot move.
    expect(device.asked[1]).toMatchObject({ seq: 1, seed: device.asked[0]!.seed });
  });
});

it("keeps position, clock and the bot's decision when the language changes", async () => {
  const device = createDevice();
  const { clock, board } = device;
  // A language change builds a new board with a new host. Waiting for that host ensures that the
  // returned meta data is what the new board received.
  const changeLanguage = async (language: "fa" | "en") => {
    const { host } = board;
    await applyLanguage(language);
    await vi.waitFor(() => expect(board.host).not.toBe(host));
    return board.states.at(-1)![1];
  };
  const session = await device.open(kind());
  await device.play(place(0, 0));
  await clock.advance(BOT_THINKS_MS / 2);
  expect(await changeLanguage("en")).toMatchObject({ seq: 1 });
  // Half the thinking time passed before the change and half after it. The move arriving now shows
  // that the time went on, and the single request shows that the decision was kept.
  await clock.advance(BOT_THINKS_MS / 2);
  expect(countMarks(session.view.get())).toBe(2);
  expect(device.asked).toHaveLength(1);

  // A table on a shared device has a deadline. One second passes before the change, so a restarted
  // clock would give a different value.
  const shared = await device.open(localTables("tictactoe", 2, profile.turnModel));
  const { deadline } = shared.view.get();
  await clock.advance(1000);
  expect(await changeLanguage("fa")).toMatchObject({ deadline });
});

it("continues if the player returns while the language of the board is changing", async () => {
  const device = createDevice();
  const session = await device.open(kind());
  await device.play(place(0, 0));
  setHidden(true);
  await applyLanguage("en");
  // The new board isn't ready yet when the page becomes visible, so the table has to resume only
  // after loading and still let the bot move.
  expect(session.view.get().status).toBe("loading");
  setHidden(false);
  await vi.waitFor(() => expect(session.view.get().status).toBe("ready"));
  await device.clock.advance(BOT_THINKS_MS);
  expect(countMarks(session.view.get())).toBe(2);
  // Sets the language back, because `afterEach` doesn't do it.
  await applyLanguage("fa");
});

it("pauses bots and clocks while the phone is in landscape", async () => {
  const device = createDevice({ rules: phasedRules });
  const { clock, board } = device;
  const session = await device.open(kind());
  // The time left as the board sees it, measured with the host's clock instead of the test's.
  const leftOf = () => board.states.at(-1)![1].phaseDeadline!.closesAtMs - board.host.now!();
  await device.play(place(0, 0));
  const left = leftOf();
  // Five turn lengths pass in landscape, yet neither the move number nor the time left changes.
  heldSideways.set(true);
  await clock.advance(5 * TURN_MS);
  expect([session.view.get().seq, leftOf()]).toEqual([1, left]);
  heldSideways.set(false);
  await clock.advance(BOT_THINKS_MS);
  // After turning back, exactly the bot's thinking time is taken off the clock.
  expect([countMarks(session.view.get()), leftOf()]).toEqual([2, left - BOT_THINKS_MS]);
});

it("restarts the turn on a shared device after it was in landscape", async () => {
  const device = createDevice();
  const { clock } = device;
  const { view } = await device.open(localTables("tictactoe", 2, profile.turnModel));
  const turnMs = profile.turnSeconds * 1000;
  // `deadline` doesn't include the time spent resting, so `restedMs` is added before the current
  // time is subtracted.
  const left = () => view.get().deadline! + view.get().restedMs - clock.now();
  heldSideways.set(true);
  await clock.advance(2 * turnMs);
  heldSideways.set(false);
  expect(left()).toBe(turnMs);
  // One millisecond before the end nothing has happened. After the last one, the table still takes
  // the thinking time before it plays for the player.
  await clock.advance(turnMs - 1);
  expect(view.get().seq).toBe(0);
  await clock.advance(1 + BOT_THINKS_MS);
  expect(view.get().seq).toBe(1);
});

it("runs no timers while the phone is in landscape", async () => {
  const device = createDevice();
  const { clock } = device;
  const { view } = await device.open(localTables("tictactoe", 2, profile.turnModel));
  const turnMs = profile.turnSeconds * 1000;
  // Leaves 3 ms of the turn. After the rest, 2 ms must not be enough and the third must start the
  // automatic move for seat 1, so the remainder was kept exactly.
  await clock.advance(turnMs - 3);
  heldSideways.set(true);
  // Spied on only now, so timers set before the phone was turned don't count.
  const after = vi.spyOn(clock, "after");
  await clock.advance(turnMs);
  expect(after).not.toHaveBeenCalled();
  heldSideways.set(false);
  await clock.advance(2);
  expect(view.get().thinking).toEqual([]);
  await clock.advance(1);
  expect(view.get().thinking).toEqual([1]);
});

describe("a turn that the table closes", () => {
  it("is played for a player who is too late", async () => {
    const device = createDevice({ rules: closingRules });
    const session = await device.open(kind());
    await device.clock.advance(TURN_MS);
    expect(session.view.get().seq).toBeGreaterThan(0);
  });

  it("stops the table if the rules throw, and leaves the save unchanged", async () => {
    const crash = vi.spyOn(console, "error").mockImplementation(() => {});
    // The rules work while the table opens and saves, and start to throw just before the turn is
    // closed.
    let faulty = false;
    const legalActions: typeof plainRules.legalActions = (state, player) => {
      if (faulty) throw new Error("fault in the rules");
      return plainRules.legalActions(state, player);
    };
    const device = createDevice({ rules: { ...closingRules, legalActions } });
    const session = await device.open(kind());
    const save = device.stored.get(SLOT);
    faulty = true;
    await device.clock.advance(TURN_MS);
    expect(session.view.get().status).toBe("broken");
    // The spy also keeps the expected error out of the test output. One call means that the broken
    // table didn't try again.
    expect(crash).toHaveBeenCalledTimes(1);
    expect(device.stored.get(SLOT)).toBe(save);
    expect(await device.play(place(0, 0))).toBe("refused");
  });

  it("reports a board whose first drawing fails", async () => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    const device = createDevice();
    const session = await device.open(kind());
    // The board reports the failure through its host, and the table must not stay "ready" behind a
    // board that can't draw.
    device.board.host.onBoardFailure?.(new Error("no such texture"));
    expect(session.view.get().status).toBe("broken");
  });
});

describe("one table, one tab", () => {
  it("shows that another tab has the table", async () => {
    const device = createDevice();
    // Marks the slot as taken before the table opens, as another tab would. The table must then
    // write nothing.
    device.held.add(SLOT);
    const session = await device.open(kind());
    expect(session.view.get().status).toBe("conflict");
    expect(device.stored.size).toBe(0);
  });

  it("stops if another tab has changed the save, and doesn't write any more", async () => {
    const device = createDevice();
    const session = await device.open(kind());
    device.stored.set(SLOT, "from elsewhere");
    await device.play(place(0, 0));
    // The move itself goes through; the foreign save is noticed only when the table tries to
    // write, so the status follows later.
    await vi.waitFor(() => expect(session.view.get().status).toBe("conflict"));
    expect(device.stored.get(SLOT)).toBe("from elsewhere");
  });

  it("saves a move that hasn't been painted yet when the page closes", async () => {
    const device = createDevice();
    await device.open(kind());
    // Brings the save up to date first, so that the difference found below comes from the move
    // alone.
    document.dispatchEvent(new Event("visibilitychange"));
    const before = device.stored.get(SLOT);
    await device.play(place(0, 0));
    document.dispatchEvent(new Event("visibilitychange"));
    expect(device.stored.get(SLOT)).not.toBe(before);
  });

  it("only replaces the saved game that the player has seen when starting a new one", async () => {
    const device = createDevice();
    const first = await device.open(kind());
    // Taken at move 0. The player's move then raises the saved number to 1, so a request to start
    // over that names 0 is out of date and leaves the save alone, while `seq + 1` matches.
    const { key, seq } = first.game()!.table.snapshot();
    await device.play(place(0, 0));
    first.leave();
    const save = device.stored.get(SLOT);
    const late = await device.open(kind(), { startOver: { key, seq } });
    expect(late.view.get().status).toBe("conflict");
    expect(device.stored.get(SLOT)).toBe(save);
    late.leave();
    const again = await device.open(kind(), { startOver: { key, seq: seq + 1 } });
    expect(again.view.get()).toMatchObject({ status: "ready", seq: 0 });
  });
});

// Each row gives the expected status, the text to store, and changes to the rules. With null as
// the text, the real save of the first device is used, which version 2 of the rules then finds
// outdated.
it.each([
  ["invalid", "no checkpoint", {}],
  ["outdated", null, { version: 2 }],
])(
  "reports a save that is %s and keeps it until the player starts a new game",
  async (status, text, changes) => {
    const device = createDevice();
    (await device.open(kind())).leave();
    const save = text ?? device.stored.get(SLOT)!;
    device.stored.set(SLOT, save);
    // A second device has its own storage, so the save is copied to it by hand.
    const next = createDevice({ rules: { ...plainRules, ...changes } });
    next.stored.set(SLOT, save);
    const session = await next.open(kind());
    expect(session.view.get().status).toBe(status);
    expect(next.stored.get(SLOT)).toBe(save);
    session.leave();
    // `fresh` starts a new game over a save that can't be read, where there is no position to name
    // as in `startOver`.
    const fresh = await next.open(kind(), { fresh: true });
    expect(fresh.view.get().status).toBe("ready");
  },
);
