// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine, tap } from "@/runtime/table/testTable";
import { SCORE_CATEGORIES } from "../card";
import rules from "../rules";
import { DiceScoreSession } from "../session";
import type { DiceScoreState } from "../state";
import { chance, position } from "../testPosition";
import { DiceScoreModule } from "./table";

afterEach(() => void vi.useRealTimers());

async function open(state: DiceScoreState, options: object = {}) {
  const play = await mountWithoutEngine(new DiceScoreModule(), options);
  const { table, host, deliver } = play;
  const sent: unknown[] = [];
  host.sendIntent = async (intent, answers) => {
    sent.push(intent);
    const next = rules.applyMove(table.state!, table.state!.turn!, intent, chance());
    deliver(next, { answers, seq: 1 + answers });
    return "accepted";
  };
  deliver(state);
  const press = async (selector: string) => {
    table.root!.querySelector<HTMLElement>(selector)!.click();
    await new Promise((resolve) => setTimeout(resolve));
  };
  const button = (name: string) => table.els[name] as HTMLButtonElement;
  return { ...play, press, button, sent };
}

it("rolls the dice that aren't held, and keeps the others", async () => {
  const { table, press, button, sent } = await open(position([{}, {}], [6, 1, 6, 2, 3]));
  table.toggle(0);
  table.targets?.buttonAt(0, 2)?.click();
  await press('[data-action="roll"]');
  expect(sent).toEqual([{ type: "roll", keepMask: 5 }]);
  expect(table.hintsFor(table.state!)).toEqual({ keepMask: 5, isOpen: true });
  for (const place of [1, 3, 4]) table.toggle(place);
  expect(button("roll").disabled).toBe(true);
  expect(table.presentation().guidance?.(table.state!)?.id).toBe("release");
});

it("rolls at the first tap, however soon it follows the other player's turn", async () => {
  const next = position([{ ones: 1 }, { ones: 1 }]);
  const dice = { dice: [1, 2, 3, 4, 5], rolls: 2, phase: "choose" as const };
  const { button, deliver, sent } = await open({ ...next, ...dice, turn: 2, moveSeq: 3 });
  expect(button("roll").textContent).toBe("ui.reroll");
  deliver(next);
  tap(button("roll"));
  expect(sent).toEqual([{ type: "roll", keepMask: 0 }]);
});

it("previews the points of a category", async () => {
  const { press, button, sent, table } = await open(position([{}, {}], [6, 1, 6, 2, 3]));
  expect(button("commit").disabled).toBe(true);
  await press('[data-category="fours"]');
  expect(button("commit").textContent).toBe("ui.confirmZero");
  await press('[data-category="sixes"]');
  expect(button("commit").textContent).toBe("ui.confirmScore");
  await press('[data-action="commit"]');
  expect(sent).toEqual([{ type: "score", category: "sixes" }]);
  // The viewer's own card stays visible while the opponent rolls.
  expect(table.root!.querySelector('[data-category="sixes"] b')?.textContent).toBe("✓ ۱۲");
});

it("shows what a roll is worth when the dice have landed, or when the player chooses", async () => {
  const state = position([{}, {}], [6, 1, 6, 2, 3]);
  const { table, press, deliver } = await open(state);
  const sixes = () => table.root!.querySelector('[data-category="sixes"] b')?.textContent;
  const roll = (dice: number[], rolls: number): DiceScoreState => ({
    ...state,
    dice,
    rolls,
    moveSeq: rolls,
  });
  deliver(roll([6, 1, 6, 6, 3], 2));
  deliver(table.state!);
  expect(sixes()).toBe("۱۲");
  await vi.waitFor(() => expect(sixes()).toBe("۱۸"));
  deliver(roll([6, 6, 6, 6, 3], 3));
  await press('[data-category="twos"]');
  expect(sixes()).toBe("۲۴");
});

it("keeps the numbers visible while an entry is being sent, and ignores a second press", async () => {
  const { table, host, press, button } = await open(position([{}, {}], [6, 1, 6, 2, 3]));
  const send = vi.fn(() => new Promise<never>(() => {}));
  host.sendIntent = send;
  await press('[data-category="sixes"]');
  await press('[data-action="commit"]');
  expect(button("commit").textContent).toBe("ui.confirmScore");
  expect(table.root!.querySelector('[data-category="sixes"] b')?.textContent).toBe("۱۲");
  for (const action of ["commit", "roll", "select"]) await press(`[data-action="${action}"]`);
  table.toggle(0);
  expect(send).toHaveBeenCalledOnce();
  expect(table.hintsFor(table.state!)).toEqual({ keepMask: 0, isOpen: false });
});

it("preselects the only category that a forced entry allows", async () => {
  const filled = { fiveKind: 50, ones: 3 };
  const { table, press, button, sent } = await open(position([filled, filled], [4, 4, 4, 4, 4]));
  expect(button("roll").disabled).toBe(true);
  table.toggle(0);
  await press('[data-action="commit"]');
  expect(sent).toEqual([{ type: "score", category: "fours" }]);
});

it("opens a page that has an open category", async () => {
  const numbers = { ones: 1, twos: 2, threes: 3, fours: 4, fives: 5, sixes: 6 };
  const { table, press } = await open(position([numbers, numbers]));
  await press('[data-action="roll"]');
  const box = () => table.root!.querySelector("[data-category]:not([disabled])");
  await vi.waitFor(() => expect(box()).not.toBeNull());
});

it("resumes a run within a turn, and announces its end", async () => {
  const run = { ...position([{}, {}], [6, 1, 6, 2, 3]), players: [1], soloBest: 210 };
  const { table } = await open(run, { mode: "solo" });
  expect(table.hintsFor(run)).toEqual({ keepMask: 0, isOpen: true });
  const { seats, outcome, status } = table.presentation();
  expect(seats(run)).toMatchObject([{ detail: "ui.score؛ ui.solo.bestShort" }]);
  const over = { ...run, phase: "finished" as const, turn: null, winner: 1, scores: { 1: 210 } };
  expect(outcome(over)).toBeNull();
  expect(status({ ...over, soloIsBest: true })?.tone).toBe("record");
  expect(status({ ...over, soloIsBest: false })?.tone).toBe("idle");
});

it("announces the bonus of the last category together with the end of the card", async () => {
  // Always rolls five sixes, so every box after the first earns the bonus.
  const session = DiceScoreSession(undefined, () => 0.9)!;
  const { table, deliver } = await open(session.state() as DiceScoreState, { mode: "solo" });
  for (const category of ["fiveKind", "sixes", ...SCORE_CATEGORIES.slice(6), ...SCORE_CATEGORIES]) {
    session.dispatch({ type: "roll", keepMask: 0 });
    deliver(session.state() as DiceScoreState);
    session.dispatch({ type: "score", category });
    deliver(session.state() as DiceScoreState);
  }
  expect(table.state!.phase).toBe("finished");
  expect(table.els.fx!.textContent).toBe("ui.fiveBonusLine؛ ui.solo.doneBest");
});

it("announces five of a kind when the dice have landed, unless something was recorded since", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const session = DiceScoreSession(undefined, () => 0.9)!;
  const { table, deliver } = await open(session.state() as DiceScoreState, { mode: "solo" });
  const play = (move: GameMove) => {
    session.dispatch(move);
    deliver(session.state() as DiceScoreState);
  };
  play({ type: "roll", keepMask: 0 });
  expect(table.els.fx!.textContent).toBe("");
  vi.advanceTimersByTime(1000);
  expect(table.els.fx!.textContent).toBe("ui.categories.fiveKind!");
  play({ type: "score", category: "fiveKind" });
  play({ type: "roll", keepMask: 0 });
  play({ type: "score", category: "sixes" });
  vi.advanceTimersByTime(1000);
  expect(table.els.fx!.textContent).toBe("ui.fiveBonusLine");
});

it("keeps an open sheet until a category is filled", async () => {
  const { table, press, deliver } = await open(position([{}, {}], [6, 1, 6, 2, 3]));
  await press('[data-action="review"]');
  await vi.waitFor(() => expect(table.els.sheet?.querySelector("table")).toBeTruthy());
  const sheet = table.els.sheet!.querySelector("table");
  const rolled = rules.applyMove(table.state!, 1, { type: "roll", keepMask: 5 }, chance());
  deliver(rolled, { seq: 2 });
  expect(table.els.sheet!.querySelector("table")).toBe(sheet);
  deliver(rules.applyMove(rolled, 1, { type: "score", category: "chance" }, chance()), { seq: 3 });
  expect(table.els.sheet!.querySelector("table")).not.toBe(sheet);
  expect(table.els.sheet!.textContent).toContain(table.fmt()(table.state!.scores[1]!));
});

it("names players as plain text", async () => {
  const { table, press } = await open(position([{}, {}]));
  await press('[data-action="review"]');
  await vi.waitFor(() => expect(table.els.sheet?.querySelector("table")).toBeTruthy());
  expect(table.els.sheet!.querySelector("i")).toBeNull();
});
