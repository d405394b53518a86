/*
 * Checks the helpers that the rules of all games share: guards, counters, reading of stored
 * states, results, compact action lists and copying. Most cases start from one valid running state
 * for two players and change only the fields that matter, so a failure points at that field.
 * Refusals are compared by their full text key, which ties the expectations to the game id given
 * to the kit.
 */
import { describe, expect, it } from "vitest";
import { actionAt, type LegalActionList } from "./legalActions";
import { rankedResult, tiersOf } from "./results";
import { createRulesKit } from "./rulesKit";
import type { GameMove, GameState } from "./state";
import { cloneState } from "./views";

const kit = createRulesKit("hex");
const state = (changes: Partial<GameState> = {}): GameState => ({
  players: [1, 2],
  turn: 1,
  phase: "move",
  moveNumber: 0,
  moveSeq: 0,
  winner: null,
  endReason: null,
  ...changes,
});
/**
 * Has no `type` at runtime; the cast only satisfies the type checker.
 */
const untyped = {} as GameMove;

/** The guard's result, or the code of its refusal. */
function outcome(guard: () => unknown): unknown {
  try {
    return guard();
  } catch (error) {
    // `DeviceIllegalMove` passes its key to `Error` as the message, so a refusal reads
    // `hex.errors.<code>` here.
    return (error as Error).message;
  }
}

describe("guards", () => {
  const over = state({ phase: "finished", turn: null });
  // The last two columns are the outcomes of `guardTurnMove` and `guardApplyOnTurn`. After the
  // end, a stranger gets `game_over`, because both guards check the end before the seat. A move
  // without a type passes `guardApplyOnTurn` as null even off turn; `applyMove` then refuses it as
  // `unknown_move`.
  it.each<[string, GameState, number, GameMove, unknown, unknown]>([
    ["on turn", state(), 1, { type: "place" }, false, "place"],
    ["off turn", state(), 2, { type: "place" }, "not_your_turn", "not_your_turn"],
    ["resigning off turn", state(), 2, { type: "resign" }, true, "resign"],
    ["a stranger", state(), 7, { type: "resign" }, "not_in_match", "not_in_match"],
    ["after the end", over, 1, { type: "resign" }, "game_over", "game_over"],
    ["a stranger after the end", over, 7, { type: "place" }, "game_over", "game_over"],
    ["a nameless move off turn", state(), 2, untyped, "not_your_turn", null],
  ])("%s", (_, at, player, move, onTurn, onApply) => {
    // Refusal codes are recognised by their underscore, so move types in the table must not
    // contain one. Booleans, null and types such as "place" stay as they are.
    const named = (value: unknown) =>
      typeof value === "string" && value.includes("_") ? `hex.errors.${value}` : value;
    expect(outcome(() => kit.guardTurnMove(at, player, move))).toBe(named(onTurn));
    expect(outcome(() => kit.guardApplyOnTurn(at, player, move))).toBe(named(onApply));
  });

  it("use the game's own `isFinished`", () => {
    const ludo = createRulesKit<GameState & { home: number[] }>("ludo", {
      isOver: ({ home }) => home.length > 0,
    });
    // Phase and turn still look like a running game; only `home` ends it.
    const ended = { ...state(), home: [2] };
    expect(ludo.actorFromTurn(ended)).toEqual([]);
    expect(ludo.actsNow(ended, 1)).toBe(false);
    expect(ludo.actorFromTurn({ ...ended, home: [] })).toEqual([1]);
  });
});

describe("finishing and counting", () => {
  it("a resignation lets the other player win, and doesn't modify the given state", () => {
    const before = state();
    expect(kit.finishByResign(before, 1)).toEqual(
      state({ turn: null, phase: "finished", winner: 2, endReason: "resign" }),
    );
    expect(before).toEqual(state());
  });

  it("initializes missing counters", () => {
    // Drops both counters from the copy. The kit counts a missing one as 0, so the first bump
    // gives 1.
    const { moveNumber, moveSeq, ...bare } = state();
    expect(kit.bumpMove(bare as GameState)).toMatchObject({ moveNumber: 1, moveSeq: 1 });
    const inTurn = kit.bumpAction(bare as GameState);
    expect(inTurn.moveSeq).toBe(1);
    expect(inTurn).not.toHaveProperty("moveNumber");
  });

  it("lists the players from the next seat on", () => {
    const three = state({ players: [1, 2, 3] });
    expect(kit.seatsAfter(three, 2)).toEqual([3, 1, 2]);
    // Player 9 has no seat and is treated as index 0, so the list starts at the second seat.
    expect(kit.seatsAfter(three, 9)).toEqual([2, 3, 1]);
  });
});

describe("a stored state", () => {
  const shape = { seats: [2, 3], phases: ["move"] } as const;

  it("is copied, together with the game's own fields", () => {
    const stored = { ...state(), stones: [[1]] };
    const read = kit.readShared(stored, shape);
    expect(read).toEqual(stored);
    expect(read).not.toBe(stored);
  });

  // Each change breaks one field of an otherwise valid state. Player 3 is refused on turn or as
  // winner because the players are 1 and 2.
  it.each([
    ["a list", []],
    ["no players", { players: undefined }],
    ["a player twice", { players: [1, 1] }],
    ["too many players", { players: [1, 2, 3, 4] }],
    ["a stranger on turn", { turn: 3 }],
    ["no word of the turn", { turn: undefined }],
    ["a phase of another game", { phase: "bidding" }],
    ["a stranger as winner", { winner: 3 }],
    ["half a move", { moveSeq: 0.5 }],
  ])("is refused with %s", (_, change) => {
    // A list must replace the whole state: spreading an empty one into it would change nothing and
    // leave a valid state.
    expect(kit.readShared(Array.isArray(change) ? change : { ...state(), ...change }, shape)).toBe(
      null,
    );
  });

  it.each([
    [{}, true],
    [{ turn: null }, false],
    [{ winner: 2 }, false],
    [{ phase: "finished", turn: null, winner: "draw" }, true],
    [{ phase: "finished", turn: null }, false],
  ] as const)("has consistent turn and winner: %o: %s", (change, agrees) => {
    expect(kit.turnFitsPhase(state(change))).toBe(agrees);
  });
});

describe("results", () => {
  const four = (changes: Partial<GameState>) => state({ players: [1, 2, 3, 4], ...changes });
  const order = { winner: 2, rankings: [2, 4, 1, 3] };
  // Tiers survive only if there are at least two and one is larger than 1. Thus [2, 1, 1] is kept,
  // while [1, 1, 1, 1] and [4] give an empty list.
  it.each<[string, GameState, number[], number[], boolean]>([
    ["running", four({}), [], [], false],
    ["draw", four({ winner: "draw" }), [1, 2, 3, 4], [], true],
    ["winner alone", four({ winner: 3 }), [3, 1, 2, 4], [], false],
    ["shared places", four({ ...order, tiers: [2, 1, 1] }), order.rankings, [2, 1, 1], false],
    ["no place shared", four({ ...order, tiers: [1, 1, 1, 1] }), order.rankings, [], false],
    ["one tier for all", four({ ...order, tiers: [4] }), order.rankings, [], false],
  ])("%s", (_, at, rankings, tiers, draw) => {
    expect(rankedResult(at)).toEqual({ finished: at.winner !== null, rankings, tiers, draw });
  });

  it("finds the ties of a ranked list", () => {
    // Only neighbours are compared, so equal scores must stand together.
    expect(tiersOf([5, 5, 3, 3, 3, 1], (score) => score)).toEqual([2, 3, 1]);
    expect(tiersOf([], String)).toEqual([]);
  });
});

describe("a compact list of actions", () => {
  const list: LegalActionList = {
    kinds: { bid: 3, none: 0, pass: 1 },
    at: (type, index) => ({ type, index }),
    indexOf: () => null,
  };

  it("is indexed by type", () => {
    expect(actionAt(list, 2)).toEqual({ type: "bid", index: 2 });
    // Index 3 minus the three bids leaves 0; `none` has no actions and is skipped, so the first
    // `pass` is chosen.
    expect(actionAt(list, 3)).toEqual({ type: "pass", index: 0 });
  });

  // The list holds 3 + 0 + 1 = 4 actions, so 4 is the first index past the end.
  it.each([
    [4, "Legal action index out of range"],
    [-1, "Invalid legal action index"],
    [1.5, "Invalid legal action index"],
  ])("has no action %d", (index, message) => {
    expect(() => actionAt(list, index)).toThrow(new RangeError(message));
  });
});

it("deeply copies a state", () => {
  const deep = { rows: [[1, null], [{ a: "b" }]] };
  const copy = cloneState(deep);
  expect(copy).toEqual(deep);
  // Changes the innermost record, which a shallower copy would still share with the original.
  (copy.rows[1]![0] as { a: string }).a = "changed";
  expect(deep.rows[1]).toEqual([{ a: "b" }]);
});
