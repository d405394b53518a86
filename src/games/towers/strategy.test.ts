/*
 * Checks the computer player of Towers at its three levels: it should take a win, stop a rival who
 * is one block short, and still move without time. A helper asks the strategy for one move, with a
 * fixed number in place of chance, and the moves are then played through the game's own rules.
 * Late positions come from random games with fixed seeds.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { connectDistance, floorsOf } from "./board";
import rules, { type TowersState } from "./rules";
import { strategy } from "./strategy";
import { position } from "./testPosition";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];

const chance = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] }).random;

/**
 * The random function of the budget returns draw on every call. With 0.999 the easy level finds
 * the winning block below, with 0 it doesn't.
 */
function decide(state: TowersState, level: BotLevel, draw = 0.999, nodes = 1e6): GameMove {
  const playerId = state.turn!;
  const context = { state, playerId, seat: state.players.indexOf(playerId), level };
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  return strategy.choose(context, strategy.actions(context), budget);
}

const play = (state: TowersState, move: GameMove) =>
  rules.applyMove(state, state.turn!, move, chance);

/** Plays random moves until two blocks are left. Returns null if the game ends earlier. */
function lastBlocks(seed: number): TowersState | null {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] });
  let state = rules.initialState([1, 2], {}, random);
  // The players start with 28 blocks in all, so after 26 alternating moves each has one left.
  while (state.turn !== null && state.moveNumber < 26) {
    const actions = rules.legalActions(state, state.turn) as GameMove[];
    state = play(state, random.oneOf(actions));
  }
  return state.turn === null ? null : state;
}

const MIDDLE = { type: "place", q: 0, r: 0 };
/** Player 1 can connect left and right with the middle cell. */
const LACKS_ONE = position(".a.. ..... ...... 111.111 ...... ..... ..a.");
/** Player 2 needs only the middle cell, which player 1 can occupy or block. */
const THREATENED = position(".a.. .a... .a.... 11.1... .a.... .a... .a..");

it("connects its edges if one block is missing, and blocks a rival who needs one", () => {
  expect(LEVELS.map((level) => decide(LACKS_ONE, level))).toEqual([MIDDLE, MIDDLE, MIDDLE]);
  for (const level of ["medium", "expert"] as const) {
    const after = play(THREATENED, decide(THREATENED, level));
    // At a distance of 1, player 2 could connect with the next block.
    expect(connectDistance(floorsOf(after), 1)).toBeGreaterThan(1);
  }
});

it("overlooks its own winning block only at the easy level", () => {
  const [easy, medium] = LEVELS.map((level) => decide(LACKS_ONE, level, 0));
  expect(easy).not.toEqual(MIDDLE);
  expect(medium).toEqual(MIDDLE);
});

it("finds a win with the last two blocks", () => {
  let decided = 0;
  for (let seed = 1; decided < 4; seed++) {
    const state = lastBlocks(seed);
    if (!state) continue;
    const wins = (action: GameMove) => {
      const after = rules.applyMove(state, state.turn!, action, chance);
      const replies = rules.legalActions(after, after.turn ?? 0) as GameMove[];
      // An action wins if it ends the game in the player's favour, or if every reply does. The
      // reply uses the last block, so no game goes on after it.
      const ends = after.turn === null ? [after] : replies.map((reply) => play(after, reply));
      return ends.every(({ winner }) => winner === state.turn);
    };
    const actions = rules.legalActions(state, state.turn!) as GameMove[];
    const winning = actions.filter(wins);
    // If no action wins or all of them do, the choice proves nothing, so the loop tries the next
    // seed.
    if (winning.length === 0 || winning.length === actions.length) continue;
    decided += 1;
    for (const level of LEVELS) expect(winning).toContainEqual(decide(state, level));
  }
});

it("plays a legal move if there is no time", () => {
  // The last argument sets a node budget of 0. The expected move builds on player 1's own tower at
  // −3, 1.
  expect(decide(position(".a.. ..... .....1 ....... 1"), "expert", 0.5, 0)).toMatchObject({
    q: -3,
    r: 1,
  });
});
