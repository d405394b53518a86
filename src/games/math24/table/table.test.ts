// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine, tap } from "@/runtime/table/testTable";
import { firstSolution } from "../arithmetic";
import rules, { type Math24State } from "../rules";
import { Math24Session } from "../session";
import { REVEAL_MS } from "./presentation";
import { Math24Module } from "./table";

/**
 * Fixed seed words give the same stream in each run, so the dealt state is repeatable.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const dealt = rules.initialState([1, 2], {}, random);
/**
 * The known hand lets the tests name cards by id: 0 holds 1, 1 holds 3, 2 holds 4 and 3 holds 6.
 */
const fresh: Math24State = { ...dealt, numbers: [1, 3, 4, 6] };

const solve = ({ round, numbers }: Math24State) => ({
  type: "answer",
  round,
  program: firstSolution(numbers),
});
const apply = (state: Math24State, player: number, move: GameMove) =>
  rules.applyMove(state, player, move, random);

/**
 * Mounts the table and shows the state as player 1 sees it. The returned helpers work on that one
 * table, and `sent` collects each intent it sends.
 */
async function open(state: Math24State = fresh, options: object = {}) {
  const play = await mountWithoutEngine(new Math24Module(), options);
  const { table, host, deliver } = play;
  const sent: GameMove[] = [];
  // The promise never settles, so a sent move stays unanswered and the tests can check that
  // further presses send nothing.
  host.sendIntent = (intent) => {
    sent.push(intent);
    return new Promise(() => {});
  };
  const show = (next: Math24State) => deliver(rules.forPlayer!(next, 1));
  const press = (...names: string[]) => {
    for (const name of names) {
      const id = Number(name);
      // Names that aren't numbers are keys of `table.els`. Numbers are card ids on a grid two
      // wide, so 2 means row 1, column 0.
      if (Number.isNaN(id)) table.els[name]!.click();
      else table.targets!.buttonAt(Math.floor(id / 2), id % 2)!.click();
    }
  };
  const isOff = (name: string) => (table.els[name] as HTMLButtonElement).disabled;
  // Gives undefined when there is no guidance, which is the case while the player can't act.
  const tip = () => table.presentation().guidance!(table.state!)?.id;
  show(state);
  return { ...play, sent, show, press, isOff, tip };
}

it("combines the cards to 24 and sends the answer once", async () => {
  const { table, press, isOff, sent, tip } = await open();
  expect(tip()).toBe("first");
  // Selects 4 and then 3, and the swap puts 3 in front for the division that follows.
  press("2", "1", "swap");
  expect(table.els.expression!.textContent).toBe("۳  ?  ۴");
  // The result keeps the id of the first card: 3 ÷ 4 stays at card 1, and 1 minus that stays at
  // card 0. Combining also clears the selection, so after pressing 3 one card is selected and the
  // tip asks for the second.
  press("op-/", "0", "1", "op--", "3");
  expect([tip(), isOff("submit")]).toEqual(["second", true]);
  press("0", "op-/");
  expect(table.els.expression!.textContent).toBe("۶ ÷ (۱ − (۳ ÷ ۴)) = ۲۴");
  expect(tip()).toBe("result");
  // The first press sends the answer. The second submit, the undo and the pass must then have no
  // effect.
  press("submit", "submit", "undo", "pass");
  expect(sent).toEqual([{ type: "answer", round: 1, program: 6071 }]);
});

it("reports another result than 24, and can undo step by step", async () => {
  const { table, press, isOff, tip } = await open();
  // Adds up to 1 + 3 + 4 + 6 = 14, with each sum kept at card 0. Two undos leave just the first
  // sum, so card 1 is still missing from the list.
  press("0", "1", "op-+", "0", "2", "op-+", "0", "3", "op-+");
  expect(table.els.expression!.textContent).toBe("((۱ + ۳) + ۴) + ۶ = ۱۴ ≠ ۲۴");
  expect([tip(), isOff("submit")]).toEqual(["undo", true]);
  press("undo", "undo");
  expect(table.draft.tiles.map(({ id }) => id)).toEqual([0, 2, 3]);
  press("reset");
  expect(table.draft.steps).toEqual([]);
});

it("doesn't offer to divide by zero", async () => {
  const { press, isOff } = await open({ ...fresh, numbers: [4, 4, 2, 5] });
  // 4 − 4 leaves 0 at card 0. With card 2 chosen first, the division would be 2 ÷ 0; after the
  // swap it is 0 ÷ 2, which is allowed.
  press("0", "1", "op--", "2", "0");
  expect([isOff("op-*"), isOff("op-/")]).toEqual([false, true]);
  press("swap");
  expect(isOff("op-/")).toBe(false);
});

it("passes only at the second tap", async () => {
  const { press, sent, tip } = await open();
  press("pass");
  expect(tip()).toBe("pass");
  // Picking a card disarms the pass, so the pass after it asks again and nothing is sent until the
  // next one.
  press("0", "pass");
  expect(sent).toEqual([]);
  press("pass");
  expect(sent).toEqual([{ type: "pass", round: 1 }]);
});

it("doesn't pass at a double tap", async () => {
  const { table, sent, tip } = await open();
  // Uses `tap` instead of the plain clicks of `press`: two taps in direct succession must leave
  // the pass armed but unsent.
  for (const _ of [1, 2]) tap(table.els.pass!);
  expect([tip(), sent]).toEqual(["pass", []]);
});

it("says nothing about the last round after a resignation", async () => {
  const second = apply(apply(fresh, 1, solve(fresh)), 2, { type: "pass", round: 1 });
  const { table, show } = await open(second);
  // The resignation is one more action but ends no further round, so it must not start a reveal or
  // bring back the feedback for round 1.
  show(apply(second, 2, { type: "resign" }));
  expect(table.els.feedback!.textContent).toBe("");
});

it("keeps the draft when the rival answers, and shows both answers for a while", async () => {
  vi.useFakeTimers();
  const { table, show, press } = await open();
  press("0", "1", "op-+");
  const answered = apply(fresh, 2, solve(fresh));
  // One action in the same round isn't stale, so the step already made must survive.
  show(answered);
  expect(table.draft.steps).toHaveLength(1);
  // The pass for player 1 is applied without going through this table, so the table treats it as
  // time that ran out.
  const next = apply(answered, 1, { type: "pass", round: 1 });
  show(next);
  expect(table.els.feedback!.textContent).toBe("ui.earnedTimedOutui.rivalFirst");
  expect(table.solver(next)).toBeNull();
  // The rival answers during the reveal, which must still run its full time.
  show(apply(next, 2, { type: "pass", round: 2 }));
  expect(table.isRevealing).toBe(true);
  vi.advanceTimersByTime(REVEAL_MS);
  // Once the reveal has ended, player 1 can act again, and the draft holds the hand of the next
  // round.
  expect(table.solver(table.state!)).toBe(1);
  expect(table.draft.hand).toEqual(next.numbers);
  vi.useRealTimers();
});

it("reports whose time ran out, even if the other player had passed before", async () => {
  const { table, show } = await open();
  const pass = { type: "pass", round: 1 };
  // Player 1 is in although this table sent nothing, which marks round 1 as missed. The mark must
  // still be there when the second pass ends the round.
  const first = apply(fresh, 1, pass);
  show(first);
  show(apply(first, 2, pass));
  expect(table.els.feedback!.textContent).toBe("ui.earnedTimedOutui.rivalNone");
});

it("shows a sent answer when the table is opened again", async () => {
  // The secret answer is decoded back into steps, so the board shows the finished 24 at card 3,
  // and no tip is given.
  const { table, tip } = await open(apply(fresh, 1, solve(fresh)));
  expect(table.draft.tiles).toMatchObject([{ id: 3, value: [24, 1] }]);
  expect([tip(), table.els.feedback!.textContent]).toEqual([undefined, "ui.lockedui.waitOpponent"]);
});

it("delays the final sound until the last round was shown", async () => {
  vi.useFakeTimers();
  const { table, show, scene } = await open();
  let state: Math24State = { ...fresh, round: 5, scores: { 1: 3, 2: 0 } };
  show(state);
  // Both passes are applied before the state is shown, so the table sees the last round and the
  // match end in one update. Player 1 wins 3 to 0.
  for (const player of [1, 2]) state = apply(state, player, { type: "pass", round: 5 });
  show(state);
  const cue = (scene as unknown as { cue: ReturnType<typeof vi.fn> }).cue;
  expect(cue).not.toHaveBeenCalledWith("sfx-win", expect.anything());
  expect(table.presentation().isBusy!()).toBe(true);
  vi.advanceTimersByTime(REVEAL_MS);
  expect(cue).toHaveBeenCalledWith("sfx-win", expect.anything());
  vi.useRealTimers();
});

it("spectators see no controls and no hidden answer", async () => {
  // A null player id makes the table a spectator's, and forPublic supplies the state that everyone
  // may see.
  const { table, deliver } = await open(fresh, { me: { myPlayerId: null, spectating: true } });
  deliver(rules.forPublic!(apply(fresh, 1, solve(fresh))));
  expect([table.els.ops!.hidden, table.els.actions!.hidden]).toEqual([true, true]);
  expect(table.els.feedback!.textContent).toBe("ui.watchingui.hiddenAnswers");
});

it("names players as plain text in the review", async () => {
  const { table, show, press } = await open();
  show(apply(apply(fresh, 1, solve(fresh)), 2, { type: "pass", round: 1 }));
  press("review");
  await vi.waitFor(() => expect(table.els.sheet?.querySelector("section")).toBeTruthy());
  // An i element in the sheet would mean that a player name had been parsed as markup.
  expect(table.els.sheet!.querySelector("i")).toBeNull();
  expect(table.els.sheet!.textContent).toContain("۶ ÷ (۱ − (۳ ÷ ۴)) = ۲۴");
});

it("in a solo game, restores the draft, and continues with the next puzzle", async () => {
  const session = Math24Session()!;
  session.dispatch({ type: "draft", round: 1, steps: [{ a: 0, b: 1, op: "+" }] });
  const state = () => session.state() as Math24State;
  const { table, host, deliver, press, isOff } = await open(state(), { mode: "solo" });
  // Replaces the promise that never settles: each intent goes to the session, and the resulting
  // state comes straight back to the table.
  host.sendIntent = async (intent, answers) => {
    session.dispatch(intent);
    deliver(state(), { answers });
    return "accepted";
  };
  expect(table.draft.tiles).toHaveLength(3);
  press("undo");
  await vi.waitFor(() => expect(session.snapshot()).toMatchObject({ steps: [] }));
  // The first press arms the pass and the second sends it. The same button then offers the next
  // puzzle.
  press("pass", "pass");
  await vi.waitFor(() => expect(table.els.pass!.textContent).toBe("ui.solo.next"));
  expect(isOff("undo")).toBe(true);
  press("pass");
  await vi.waitFor(() => expect(table.state!.round).toBe(2));
  expect(table.els.pass!.textContent).toBe("ui.pass");
});
