// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine, tap, type testHost } from "@/runtime/table/testTable";
import { CELLS, minesAround, SPOTS } from "../board";
import rules from "../rules";
import type { MinesweeperState } from "../state";
import { FIELD, race } from "../testPosition";
import { MinesweeperModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const NOW = Date.UTC(2025, 0, 1);
/**
 * Plays a move by the real rules. The server time comes from `Date.now()`, which the fake timers
 * control, so a penalty ends when a test advances the clock.
 */
const play = (state: MinesweeperState, player: number, move: GameMove) =>
  rules.applyMove(state, player, rules.withServerTime!(move, Date.now()), random);
const at = (type: string, cell: number): GameMove => ({ type, ...SPOTS[cell] });
const view = (state: MinesweeperState, player = 1) => rules.forPlayer!(state, player);

/**
 * Mounts the table without its engine and delivers the first state. By default, moves are recorded
 * in `sent` and their promises never resolve, so a move stays pending until a state is delivered
 * as its answer. A test that passes its own `sendIntent` replaces this, and `sent` then stays
 * empty.
 */
async function open(state: MinesweeperState, options?: Parameters<typeof testHost>[0]) {
  const sent: GameMove[] = [];
  const opened = await mountWithoutEngine(new MinesweeperModule(), {
    sendIntent: (move) => {
      sent.push(move);
      return new Promise(() => {});
    },
    ...options,
  });
  opened.deliver(state);
  const hintsOf = () => opened.table.hintsFor(opened.table.state!);
  // `sent.length` names the latest move as the answered one: after two moves, the state answers
  // move 2.
  const answer = (next: MinesweeperState) => opened.deliver(next, { answers: sent.length });
  return { ...opened, sent, hintsOf, answer };
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  return () => vi.useRealTimers();
});

it("opens and flags cells; a tap on a flag only removes it", async () => {
  const flagged = play(race(), 1, at("toggle_flag", 80));
  const { table, answer, sent, hintsOf } = await open(view(flagged));
  table.playCell(40, false);
  expect(sent).toEqual([]);
  table.playCell(80, false);
  expect(sent).toEqual([at("toggle_flag", 80)]);
  // Taps during a pending move are queued. A second tap on an opened cell has no effect.
  table.playCell(16, false);
  table.playCell(16, false);
  // The cell of the sent move comes first, then the queued one. The repeated 16 appears once,
  // because the set holds it already.
  expect([...hintsOf().sent]).toEqual([80, 16]);
  expect(sent).toHaveLength(1);
  answer(view(flagged));
  expect([...hintsOf().sent]).toEqual([16]);
  answer(view(play(flagged, 1, at("reveal", 16))));
  expect([...hintsOf().sent]).toEqual([]);
  table.els.flagBtn!.click();
  table.playCell(15, table.flagMode);
  // The second tap on 16 is missing: when its turn came, the cell was no longer covered as it had
  // been at the tap.
  expect(sent.slice(1)).toEqual([at("reveal", 16), at("toggle_flag", 15)]);
});

it("removes and sets a flag with quick taps on the same cell", async () => {
  const { table, answer, sent } = await open(view(race()));
  table.playCell(80, true);
  table.playCell(80, true);
  // A queued tap that marks is played whatever the cell looks like by then, so the second one
  // removes the flag that this answer shows.
  answer(view(play(race(), 1, at("toggle_flag", 80))));
  expect(sent).toEqual([at("toggle_flag", 80), at("toggle_flag", 80)]);
});

it("a second tap on a flag doesn't open the cell", async () => {
  const flagged = play(race(), 1, at("toggle_flag", 80));
  const { table, answer, sent } = await open(view(flagged));
  table.playCell(80, false);
  table.playCell(80, false);
  // The second tap was queued while the cell still had its flag. This answer shows the cell
  // covered, so the tap is dropped instead of becoming a reveal.
  answer(view(play(flagged, 1, at("toggle_flag", 80))));
  expect(sent).toEqual([at("toggle_flag", 80)]);
});

it("a double tap on a flag doesn't open the cell, even if the answer arrives in between", async () => {
  const flagged = play(race(), 1, at("toggle_flag", 80));
  const { table, answer, sent } = await open(view(flagged));
  const tapCell = (cell: number) => {
    // The second tap finds a covered cell and no pending move, so comparing the cell with its
    // earlier look can't stop it. The double-tap check has to, and it needs taps on the root.
    tap(table.root!);
    table.playCell(cell, false);
  };
  tapCell(80);
  answer(view(play(flagged, 1, at("toggle_flag", 80))));
  tapCell(80);
  expect(sent).toEqual([at("toggle_flag", 80)]);
  tapCell(79);
  expect(sent.at(-1)).toEqual(at("reveal", 79));
});

it("tells screen readers about each flag, though the words are the same", async () => {
  let state = race();
  const { table, deliver } = await open(view(state));
  const ids = [80, 79].map((cell) => {
    state = play(state, 1, at("toggle_flag", cell));
    deliver(view(state));
    return table.spoken.find(({ text }) => text === "ui.flagOn")?.id;
  });
  expect(ids).toEqual([expect.any(Number), expect.any(Number)]);
  expect(ids[0]).not.toBe(ids[1]);
});

it("keeps the taps of a fast player if responses take half a second", async () => {
  let state = race();
  const { table, deliver } = await open(view(state), {
    // Answers each move after 500 ms with the state that the rules produce. With one tap per 350
    // ms, the queue keeps growing.
    async sendIntent(move, answers) {
      await new Promise((resolve) => setTimeout(resolve, 500));
      state = play(state, 1, move);
      deliver(view(state), { answers });
      return "accepted";
    },
  });
  // Flags two mines and opens numbered cells, which don't open any neighbours.
  const tapped = CELLS.filter((cell) => minesAround(FIELD, cell) > 0).slice(-14);
  for (const cell of tapped) {
    table.playCell(cell, FIELD.includes(cell));
    await vi.advanceTimersByTimeAsync(350);
  }
  // The 14 answers take 14 × 500 = 7000 ms. The loop has used 14 × 350 = 4900 ms, so 3000 more
  // leave 900 ms to spare.
  await vi.advanceTimersByTimeAsync(3000);
  const { privateBoard } = table.state!;
  expect(tapped.filter((cell) => privateBoard[cell] !== "covered")).toHaveLength(14);
});

it("plays the waiting taps even if the one before was refused", async () => {
  const sendIntent = vi.fn(async () => "refused" as const);
  const { table } = await open(view(race()), { sendIntent });
  for (const cell of [79, 80]) table.playCell(cell, false);
  await vi.advanceTimersByTimeAsync(0);
  expect(sendIntent.mock.calls).toEqual([
    [at("reveal", 79), 1],
    [at("reveal", 80), 2],
  ]);
});

it("drops the waiting taps after a mine or a lost response", async () => {
  const { table, answer, sent, hintsOf } = await open(view(race()));
  for (const cell of [FIELD[0]!, 79, 80]) table.playCell(cell, false);
  // The mine starts a penalty, so 79 and 80 can't be played any more and stay unsent.
  answer(view(play(race(), 1, at("reveal", FIELD[0]!))));
  expect(sent).toHaveLength(1);
  answer(view(race()));
  for (const cell of [79, 80]) table.playCell(cell, false);
  // This time no answer to 79 comes. After the wait, 80 is dropped too: two moves in total, and no
  // cell is marked as sent.
  await vi.advanceTimersByTimeAsync(5000);
  expect([sent.length, ...hintsOf().sent]).toEqual([2]);
});

it("plays the waiting taps if a move without a response has counted", async () => {
  const { table, deliver, sent } = await open(view(race()), {
    async resync() {
      // The newer state contains the viewer's own move on 15, so it counts as the missing answer
      // and 16 goes out.
      deliver(view(play(race(), 1, at("reveal", 15))), { seq: 2 });
      return "newer";
    },
  });
  for (const cell of [15, 16]) table.playCell(cell, false);
  await vi.advanceTimersByTimeAsync(4500);
  expect(sent).toEqual([at("reveal", 15), at("reveal", 16)]);
  expect(table.els.toast!.textContent).toBe("");
});

it("reports a lost tap even if the rival has moved", async () => {
  const { table, deliver, sent } = await open(view(race()), {
    async resync() {
      // Here the newer state holds a move of player 2. Nothing that `ownMoves` lists for player 1
      // has changed, so the tap on 15 counts as lost and 16 isn't played.
      deliver(view(play(race(), 2, at("reveal", 15))), { seq: 2 });
      return "newer";
    },
  });
  for (const cell of [15, 16]) table.playCell(cell, false);
  await vi.advanceTimersByTimeAsync(4500);
  expect(sent).toHaveLength(1);
  expect(table.els.toast!.textContent).toBe("errors.unconfirmed");
});

it("shows the remaining penalty, and blocks input until it ends", async () => {
  const hit = play(race(), 1, at("reveal", FIELD[0]!));
  const { table, deliver, answer, sent, hintsOf } = await open(view(race()));
  deliver(view(hit));
  const { status, recoverBtn } = table.els as Record<string, HTMLButtonElement>;
  expect(hintsOf()).toMatchObject({ canAct: false, recovering: true });
  expect([status!.textContent, recoverBtn!.hidden]).toEqual(["ui.recovering", true]);
  // This is past the end of the penalty. The countdown brings up the button by itself, without a
  // new state.
  vi.advanceTimersByTime(5200);
  expect([status!.textContent, recoverBtn!.hidden]).toEqual(["ui.recoverReady", false]);
  // The time is over, but digging stays blocked until a state confirms the `recover` move.
  table.playCell(80, false);
  recoverBtn!.click();
  expect(sent).toEqual([{ type: "recover" }]);
  answer(view(play(hit, 1, { type: "recover" })));
  expect(hintsOf()).toMatchObject({ canAct: true, recovering: false });
  expect(status!.textContent).toBe("ui.recovered");
});

it("also unlocks if the penalty ends while the dock is being updated", async () => {
  const { table, deliver } = await open(view(race()));
  deliver(view(play(race(), 1, at("reveal", FIELD[0]!))));
  // The first reading sees 1 ms left and the next ones 0, as if the time ran out within one
  // update. The countdown must not stop then with the button still hidden.
  vi.spyOn(table, "penaltyLeftMs").mockReturnValueOnce(1).mockReturnValue(0);
  vi.advanceTimersByTime(400);
  expect(table.els.recoverBtn!.hidden).toBe(false);
});

it("keeps the viewer's cells if the public state arrives first, and then animates their move", async () => {
  const { table, deliver, scene, hintsOf } = await open(view(race()));
  const moved = play(race(), 1, at("reveal", 72));
  deliver(rules.forPublic!(moved));
  // The public state has no cells, so those already known are kept and the viewer can go on
  // digging.
  expect(hintsOf().board).toEqual(view(race()).privateBoard);
  expect(hintsOf().canAct).toBe(true);
  deliver(view(moved));
  expect(scene.applyState).toHaveBeenLastCalledWith(view(moved), true, hintsOf());
  const drawn = scene.applyState!.mock.calls.length;
  deliver(rules.forPublic!(moved));
  deliver(view(moved));
  // Further copies of the same move, public or full, aren't drawn again.
  expect(scene.applyState).toHaveBeenCalledTimes(drawn);
  expect(table.els.status!.textContent).toBe("ui.safeReveal");
});

it("spectators see the progress of both players, but no cells until the end", async () => {
  const watching = { me: { myPlayerId: null, spectating: true } };
  const { table, deliver, hintsOf, sent } = await open(rules.forPublic!(race()), watching);
  table.playCell(80, false);
  expect(sent).toEqual([]);
  expect(hintsOf()).toMatchObject({ board: [], canAct: false, finale: null });
  const ended = play(race(), 1, { type: "resign" });
  deliver(rules.forPublic!(ended));
  expect(hintsOf().finale).toMatchObject({ mines: FIELD, hits: [], cleared: false, from: null });
});

it("shows nothing for an unknown reason", async () => {
  // Imitates a translation that lacks this key: it returns the default value if there is one,
  // otherwise the key itself.
  const t = (key: string, options?: Record<string, unknown>) =>
    key === "ui.reason.flood" ? String(options?.defaultValue ?? key) : key;
  const { table, deliver } = await open(view(race()), { t });
  deliver({ ...view(race()), phase: "finished", turn: null, winner: 1, endReason: "flood" });
  expect(table.els.status!.textContent).toBe("");
  expect(table.describe().outcome(table.state!)).toMatchObject({ ranking: [1, 2], subtitle: "" });
});
