// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { HostMatch } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type FleetState } from "../rules";
import { FleetDuelModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * The opening seat and the turn are fixed here, so player 1 starts whatever `initialState` draws
 * from the random stream.
 */
const fresh: FleetState = { ...rules.initialState([1, 2], {}, random), openingSeat: 0, turn: 1 };
/**
 * Each move is made by the player whose turn it is at that point, so a list of moves needs no
 * player ids. It can't go on past a state without a turn.
 */
const play = (state: FleetState, ...moves: GameMove[]) =>
  moves.reduce((now, move) => rules.applyMove(now, now.turn!, move, random), state);
/**
 * Ship n lies in row n from column 0, so no two ships overlap and the rows from 5 on stay empty. A
 * shot at row 0, column 0 hits, and one at row 7, column 7 misses.
 */
const fleet = [0, 1, 2, 3, 4].map((ship) => ({
  type: "deploy",
  ship,
  row: ship,
  col: 0,
  dir: "h",
}));
/** Both fleets are placed. `longest` places the second player's longest ship. */
const battleOf = (longest: GameMove) => play(fresh, ...fleet, longest, ...fleet.slice(1));
const battle = battleOf(fleet[0]!);
const fire = (row: number, col: number) => ({ type: "fire", row, col });

/**
 * Opens a table for which the test is the referee. `answer` applies the last move, and delivers the
 * new state.
 */
async function openTable(me: Partial<HostMatch> = {}) {
  const sent: GameMove[] = [];
  const opened = await mountWithoutEngine(new FleetDuelModule(), {
    me,
    // This promise never settles, so the table learns the result of a move only from what the test
    // delivers.
    sendIntent: (intent) => {
      sent.push(intent);
      return new Promise(() => {});
    },
  });
  // By default, each shot counts as landed at once. A test that needs the time in between replaces
  // this.
  opened.scene.whenSettled = vi.fn(async () => true);
  const { table, deliver } = opened;
  const seen = (state: FleetState) =>
    me.spectating ? rules.forPublic!(state) : rules.forPlayer!(state, 1);
  let state = fresh;
  // `state` keeps the complete state, while the table gets only what its viewer may see. The next
  // `answer` must build on the complete one.
  const bring = (next: FleetState) => {
    state = next;
    deliver(seen(next), { answers: table.awaitedCommand });
  };
  return {
    ...opened,
    sent,
    bring,
    /** With `isAnnounced`, the public state arrives before the answer, as it often does online. */
    answer(isAnnounced = false) {
      const next = rules.applyMove(state, 1, sent.at(-1)!, random);
      // Unlike `bring`, this delivery names no command that it answers, so the table must take it
      // as news and not as the reply.
      if (isAnnounced) deliver(rules.forPublic!(next));
      bring(next);
    },
    cell: (row: number, col: number) => table.targets!.buttonAt(row, col)!,
  };
}

it("sends the fleet when the player is ready, one ship at a time", async () => {
  const { table, bring, answer, sent, cell } = await openTable();
  bring(fresh);
  // A press on open water places the next ship with its bow there. Four presses leave ship 4 in
  // the tray, so the ready button sends nothing yet.
  for (const row of [0, 1, 2, 3]) cell(row, 0).click();
  table.els.ready!.click();
  expect(sent).toEqual([]);
  cell(4, 0).click();
  table.els.ready!.click();
  expect(sent).toEqual([fleet[0]]);
  // Each answer confirms one ship and makes the table send the next. The fifth confirms the last
  // ship, and the turn goes to player 2.
  for (const isAnnounced of [false, true, false, true, true]) answer(isAnnounced);
  expect(sent).toEqual(fleet);
  expect(table.state).toMatchObject({ turn: 2, deployed: { 1: 5 } });
  expect(table.state!.secret[1]).toHaveLength(5);
  expect(table.isSending).toBe(false);
});

it("warns when time runs out during placement, but sends nothing automatically", async () => {
  const { table, deliver, sent } = await openTable();
  const status = () => table.presentation().status(table.state!);
  deliver(fresh, { deadline: Date.now() + 20_000 });
  expect(status()).toEqual({ tone: "active", text: "ui.arrangeFirst" });
  // The limit is 8000 ms, so 20 seconds left is calm and 7 seconds is urgent.
  deliver(fresh, { deadline: Date.now() + 7000 });
  expect(status()).toEqual({ tone: "alert", text: "ui.arrangeNow؛ ui.placedOf" });
  table.els.scatter!.click();
  expect(status()).toEqual({ tone: "alert", text: "ui.commitNow؛ ui.placedOf" });
  expect(sent).toEqual([]);
});

it("sends the rest of the fleet without another press, even if the responses are slow", async () => {
  vi.useFakeTimers();
  const { table, bring, answer, sent } = await openTable();
  bring(fresh);
  table.els.scatter!.click();
  table.els.ready!.click();
  for (let ship = 1; ship < 5; ship += 1) {
    await vi.advanceTimersByTimeAsync(5000);
    expect(sent).toHaveLength(ship);
    // After five seconds without an answer the button is free again, yet the late answer still
    // sends the next ship and disables it once more.
    expect(table.els.ready!.hasAttribute("disabled")).toBe(false);
    answer();
    expect(table.els.ready!.hasAttribute("disabled")).toBe(true);
  }
  expect(sent.map(({ ship }) => ship)).toEqual([0, 1, 2, 3, 4]);
  vi.useRealTimers();
});

it.each([5000, 2000, 300])(
  "sends the rest of the fleet if the player presses again and the response takes %i ms",
  async (nextMs) => {
    vi.useFakeTimers();
    const { table, bring, deliver, raise, host, sent } = await openTable();
    bring(fresh);
    let state = fresh;
    let answerMs = 5000;
    host.sendIntent = async (move, answers) => {
      sent.push(move);
      let seen: FleetState | null = null;
      try {
        // The move counts as soon as it is sent, and only the news of it is slow. The same ship
        // sent twice therefore throws here, which leaves `seen` null.
        state = rules.applyMove(state, 1, move, random);
        seen = rules.forPlayer!(state, 1);
      } catch {}
      await new Promise((resolve) => setTimeout(resolve, answerMs));
      if (seen) deliver(seen, { answers });
      else if (table.awaitedCommand === answers) {
        raise({ type: "illegal_move", payload: { key: "fleetduel.errors.wrong_ship" } });
      }
      return seen ? "accepted" : "refused";
    };
    table.els.scatter!.click();
    table.els.ready!.click();
    await vi.advanceTimersByTimeAsync(4500);
    // The first answer is due at 5000 ms. A reply to a move sent now is due at 9500, 6500 or 4800
    // ms, so the last case overtakes the first answer.
    answerMs = nextMs;
    table.els.ready!.click();
    await vi.advanceTimersByTimeAsync(40_000);
    expect(state.deployed[1]).toBe(5);
    vi.useRealTimers();
  },
);

it("keeps the remaining ships if one is refused", async () => {
  const { table, bring, answer, sent, raise } = await openTable();
  bring(fresh);
  table.els.scatter!.click();
  table.els.ready!.click();
  answer();
  // Ship 0 is confirmed and ship 1 is on its way. The state holds one ship, so this refusal is
  // real, and the next press has to send ship 1 again.
  raise({ type: "illegal_move", payload: { key: "fleetduel.errors.overlap" } });
  expect(table.staging.staged).toHaveLength(4);
  table.els.ready!.click();
  expect(sent.map(({ ship }) => ship)).toEqual([0, 1, 1]);
});

it("switches to the other board only after the shot has landed", async () => {
  const { table, bring, deliver, answer, sent, cell, scene } = await openTable();
  bring(battle);
  expect(table.sea).toBe("enemy");
  cell(0, 0).click();
  answer();
  expect(table.sea).toBe("enemy");
  // The cell has already been shot at, so it is no longer a target and the second press sends
  // nothing.
  cell(0, 0).click();
  expect(sent).toEqual([fire(0, 0)]);

  let land = (_isOpen: boolean) => {};
  // Each call replaces `land`, so it ends only the latest wait. The public state delivered below
  // starts another wait, because the switch is still due.
  scene.whenSettled = vi.fn(() => new Promise<boolean>((resolve) => (land = resolve)));
  cell(7, 7).click();
  answer();
  deliver(rules.forPublic!(play(battle, fire(0, 0), fire(7, 7))));
  expect(table.sea).toBe("enemy");
  land(true);
  await vi.waitFor(() => expect(table.sea).toBe("mine"));
  // The ships are still known, although the last state didn't have them.
  expect(table.hintsFor(table.state!).ships).toHaveLength(5);
});

it("spectators see no fleet and no buttons", async () => {
  const { table, bring } = await openTable({ spectating: true, myPlayerId: null });
  bring(play(fresh, fleet[0]!));
  expect(table.els.tray!.hidden).toBe(true);
  bring(battle);
  // The first round checks the sea that is shown, the second one the other sea after a flip.
  // Neither may reveal a ship to spectators.
  for (const flip of [false, true]) {
    if (flip) table.els.mini!.click();
    expect(table.hintsFor(table.state!)).toMatchObject({ ships: [], staging: null });
    expect(table.hintsFor(table.state!).targets.size).toBe(0);
    expect(table.els.mini!.querySelector(".fd-sq--ship")).toBeNull();
  }
});
