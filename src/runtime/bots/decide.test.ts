/*
 * Runs `decide` on a small strategy with three legal moves and checks the whole decision, then
 * checks the budget and the canonical text on their own. A case passes just the strategy members
 * or request fields that it changes; the two builders below fill in the rest. Members made by
 * `fail` throw a given text, which must turn up in the reason or the warning.
 */
import { describe, expect, it, vi } from "vitest";
import type { GameMove, GameState } from "../rules/state";
import { createBudget } from "./budget";
import { canonicalJson } from "./canonicalJson";
import { decide } from "./decide";
import { levelOf } from "./levels";
import type { BotMoveDecision, BotRequest, BotStrategy } from "./strategy";

const cell = (n: number): GameMove => ({ type: "place", cell: n });
const MOVES = [cell(0), cell(1), cell(2)];

/**
 * By default the strategy takes the second move, so a decision that falls back to the first one
 * can be told apart. It has no `actionDomain`, so its own actions count as the legal set.
 */
const strategy = (changes: Partial<BotStrategy> = {}): BotStrategy => ({
  gameId: "othello",
  readState: (raw) => raw,
  actions: () => MOVES,
  choose: (_, actions) => actions[1]!,
  ...changes,
});
const request = (changes: Partial<BotRequest> = {}): BotRequest => ({
  gameId: "othello",
  matchId: "device:othello:1",
  seq: 4,
  askedAt: 0,
  playerId: 2,
  seat: 1,
  state: {} as GameState,
  budgetMs: 700,
  nodeBudget: 1000,
  seed: 9,
  ...changes,
});
const fail = (text: string) => () => {
  throw new Error(text);
};

describe("a decision", () => {
  // Columns: name, changed strategy members, changed request fields, expected decision. The first
  // five cases fail before any actions are known, so they have no move and 0 options. The last two
  // fail after that, so they fall back to the first of the three candidates.
  it.each<[string, Partial<BotStrategy>, Partial<BotRequest>, object]>([
    [
      "of another game",
      {},
      { gameId: "chess" },
      { reason: "strategy plays othello, asked for chess", move: null, options: 0 },
    ],
    [
      "over a state that throws",
      { readState: fail("odd") },
      {},
      { reason: "readState() threw: odd", move: null, options: 0 },
    ],
    [
      "over an unreadable state",
      { readState: () => null },
      {},
      { reason: "unreadable state", move: null, options: 0 },
    ],
    [
      "at an unknown level",
      {},
      { level: "hard" as never },
      { reason: "unknown bot level hard", move: null, options: 0 },
    ],
    [
      "without actions to see",
      { actions: fail("lost") },
      {},
      { reason: "actions() threw: lost", move: null, options: 0 },
    ],
    [
      "that breaks off",
      { choose: fail("stuck") },
      {},
      { reason: "choose() threw: stuck", move: cell(0), options: 3 },
    ],
    [
      "outside the legal set",
      { choose: () => cell(7) },
      {},
      { reason: "chose an action outside the legal set", move: cell(0), options: 3 },
    ],
  ])("%s fails without throwing", (_, member, asked, expected) => {
    expect(decide(strategy(member), request(asked))).toEqual({ status: "failed", ...expected });
  });

  it("identifies a move by its fields, in any order", () => {
    // The object is new and its fields are turned round, so neither identity nor plain JSON text
    // would match it with `cell(2)`.
    const turned: GameMove = { cell: 2, type: "place" };
    const decision = decide(strategy({ choose: () => turned }), request());
    expect(decision).toEqual({ status: "move", move: turned, options: 3 });
  });

  it("is the same for the same seed", () => {
    const rolls = strategy({
      choose: (_, actions, { random }) => actions[Math.floor(random() * 3)]!,
    });
    const moves = [1, 2, 3, 4, 5, 6].map((seed) => decide(rolls, request({ seed })));
    expect([1, 2, 3, 4, 5, 6].map((seed) => decide(rolls, request({ seed })))).toEqual(moves);
    // Without this, a generator that ignored the seed would pass too: at least two of the six
    // seeds must lead to different moves.
    expect(new Set(moves.map(canonicalJson)).size).toBeGreaterThan(1);
  });

  it("with one legal move, doesn't ask the strategy", () => {
    const choose = vi.fn();
    // `weighed` and `effort` return values that would show up in the decision if they were asked,
    // but with one action they are skipped. `thinkMs` is still asked, and 300.4 is rounded to 300.
    // The move records the level that the context held: undefined, which `levelOf` reads as
    // medium.
    const only = strategy({
      choose,
      actions: ({ level }) => [{ type: "roll", level, played: levelOf({ level }) }],
      weighed: () => 9,
      effort: () => 1,
      thinkMs: () => 300.4,
    });
    expect(decide(only, request())).toEqual({
      status: "move",
      move: { type: "roll", level: undefined, played: "medium" },
      options: 1,
      thinkMs: 300,
    });
    expect(choose).not.toHaveBeenCalled();
  });

  it("limits the values that a strategy reports, and ignores its errors", () => {
    const extras = (members: Partial<BotStrategy>) => {
      const { move, status, ...said } = decide(strategy(members), request()) as BotMoveDecision;
      return said;
    };
    // 0.4 rounds to 0 and is raised to 1 option; an effort of 3 is cut to 1, and the thinking time
    // to the maximum.
    expect(extras({ weighed: () => 0.4, effort: () => 3, thinkMs: () => 1e9 })).toEqual({
      options: 1,
      effort: 1,
      thinkMs: 120_000,
    });
    expect(extras({ weighed: () => 99, thinkMs: () => -5 })).toEqual({ options: 3, thinkMs: 0 });
    // NaN must be dropped before clamping, so the decision keeps the plain count of 3 and gets
    // neither field.
    expect(extras({ effort: () => Number.NaN, thinkMs: () => Number.NaN })).toEqual({ options: 3 });
    // The warnings are joined in the order in which the members are asked.
    expect(
      extras({ weighed: fail("a"), effort: fail("b"), thinkMs: fail("c"), assess: fail("d") }),
    ).toEqual({
      options: 3,
      warning: "weighed() threw: a; effort() threw: b; thinkMs() threw: c; assess() threw: d",
    });
  });
});

describe("refused moves", () => {
  const avoid = MOVES.map(canonicalJson);

  it("aren't offered to the strategy again", () => {
    const choose = vi.fn((_, actions: readonly GameMove[]) => actions[0]!);
    decide(strategy({ choose }), request({ avoid: avoid.slice(0, 1) }));
    expect(choose.mock.calls[0]![1]).toEqual([cell(1), cell(2)]);
  });

  it("are replaced by the first legal move that wasn't refused", () => {
    // Only cell 0 is both proposed and in the domain, and it was refused. The search through the
    // domain then skips index 0 and stops at cell 5, which the strategy never proposed.
    const domain = [cell(0), cell(5), cell(6)];
    const decision = decide(
      strategy({ actionDomain: () => domain }),
      request({ avoid: avoid.slice(0, 1) }),
    );
    expect(decision).toEqual({ status: "move", move: cell(5), options: 1 });
  });

  it("leave no move if the strategy has no others", () => {
    expect(decide(strategy(), request({ avoid }))).toEqual({ status: "none" });
  });
});

describe("a budget", () => {
  it("can run out of nodes before the time is up", () => {
    const budget = createBudget(1000, 10, () => 0);
    const spent = Array.from({ length: 11 }, () => budget.spend());
    // The first ten calls stay within the 10 nodes, and the eleventh exceeds them. `expired()` is
    // then true although the clock still stands at 0, because a budget that is spent stays spent.
    expect(spent.indexOf(true)).toBe(10);
    expect(budget.expired()).toBe(true);
  });

  it("reads the clock every 128 nodes", () => {
    let time = 0;
    const budget = createBudget(50, 1e6, () => time);
    time = 60;
    expect(budget.remainingMs()).toBe(0);
    // The time was already up before the first call, but the clock is first read at node 128,
    // which has index 127.
    expect(Array.from({ length: 128 }, () => budget.spend()).indexOf(true)).toBe(127);
  });
});

it("gives the same text for the same fields", () => {
  expect(canonicalJson({ b: [1, undefined, { d: "é", c: null }], a: undefined })).toBe(
    '{"a":null,"b":[1,null,{"c":null,"d":"é"}]}',
  );
});
