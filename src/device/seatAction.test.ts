import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import type { GameMove, GameState } from "@/runtime/rules/state";
import { applySeatAction } from "./seatAction";

type Table = GameState & { log: unknown[]; clock: string | null };
const kit = createRulesKit<Table>("rps");
const start: Table = {
  players: [1, 2],
  turn: 1,
  phase: "choose",
  moveNumber: 0,
  moveSeq: 0,
  winner: null,
  endReason: null,
  log: [],
  clock: "choose:1",
};

const rules = (changes: Partial<GameRules<Table>> = {}): GameRules<Table> => ({
  gameId: "rps",
  version: 1,
  initialState: () => start,
  validateMove: (state, player, move) => void kit.guardTurnMove(state, player, move),
  applyMove: (state, _, move) => ({ ...state, log: [...state.log, move] }),
  checkResult: kit.standardResult,
  legalActions: () => [],
  currentActors: kit.actorFromTurn,
  readState: () => null,
  ...changes,
});
const play = (changes: Partial<GameRules<Table>>, move: GameMove, standIn?: boolean) => {
  const stream = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  return applySeatAction(rules(changes), start, stream, 1, move, 5000, standIn);
};

describe("a seat's action", () => {
  it("is stamped, marked and replaced before the rules see it", () => {
    const members: Partial<GameRules<Table>> = {
      withServerTime: (move, nowMs) => ({ ...move, serverTimeMs: nowMs }),
      withStandIn: (move, standIn) => ({ ...move, standIn }),
      standInAction: (_state, _actor, move) => ({ ...move, type: "rock" }),
    };
    const sent = { type: "paper", serverTimeMs: 1, standIn: true };
    const logged = (standIn: boolean) => {
      const answer = play(members, sent, standIn);
      return answer.outcome === "applied" && answer.state.log;
    };
    expect(logged(false)).toEqual([{ type: "paper", serverTimeMs: 5000, standIn: false }]);
    expect(logged(true)).toEqual([{ type: "rock", serverTimeMs: 5000, standIn: true }]);
  });

  it("is refused by the rules, but other errors are rethrown", () => {
    const unknown = play({ applyMove: () => kit.illegal("unknown_move") }, { type: "x" });
    expect(unknown).toEqual({ outcome: "refused", key: "rps.errors.unknown_move" });
    const broken = () => {
      throw new TypeError("a fault");
    };
    expect(() => play({ applyMove: broken }, { type: "x" })).toThrow("a fault");
  });

  it("can only be an accepted repetition if it draws no random numbers", () => {
    const idempotentIntents = true;
    const repeat = { idempotentIntents, applyMove: (state: Table) => ({ ...state }) } as const;
    expect(play(repeat, { type: "x" })).toEqual({ outcome: "unchanged" });
    const rolls: GameRules<Table>["applyMove"] = (state, _player, _move, random) => {
      random.rollDie();
      return { ...state };
    };
    expect(() => play({ ...repeat, applyMove: rolls }, { type: "x" })).toThrow(
      "An idempotent repeat cannot consume rules randomness",
    );
  });

  it("can't change the clock of its phase", () => {
    const timedPhases: GameRules<Table>["timedPhases"] = {
      initializeClock: (state) => state,
      advancePhase: (state) => state,
      phaseDeadline: ({ clock }) =>
        clock === null ? null : { key: clock, opensAtMs: 0, closesAtMs: 9000 },
    };
    const playedTo = (changes: Partial<Table>) => () =>
      play({ timedPhases, applyMove: (state) => ({ ...state, ...changes }) }, { type: "x" });
    const fault = "A seat action cannot reset or replace a natural phase clock";
    expect(playedTo({ moveSeq: 1 })()).toMatchObject({ outcome: "applied" });
    expect(playedTo({ winner: 2, clock: null })()).toMatchObject({ outcome: "applied" });
    expect(playedTo({ clock: "choose:2" })).toThrow(fault);
    expect(playedTo({ clock: null })).toThrow(fault);
    expect(playedTo({ winner: 2 })).toThrow(fault);
  });
});
