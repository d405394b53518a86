/*
 * Tests the bot on prepared positions by the path that a decision takes: the view of the player on
 * turn, the list of moves, the choice, and validation by the rules. The random source and the
 * budget are fixed, so that a result depends on the position and the level alone.
 */
import { expect, it } from "vitest";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { viewFor } from "@/runtime/rules/views";
import { movesWorthWeighing } from "./bidding";
import rules from "./rules";
import type { PropertyAction, PropertyState } from "./state";
import { strategy } from "./strategy";
import { position, positions } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The result of `validateMove` isn't used, so an illegal choice shows up as an exception. Tests
 * that call this need no legality check of their own.
 */
function decide(table: PropertyState, level: BotLevel = "medium"): PropertyAction {
  const playerId = table.turn!;
  const state = strategy.readState(viewFor(rules, table, playerId))!;
  const context = { state, playerId, seat: 0, level };
  const actions = strategy.actions(context);
  const budget = {
    // A draw this high keeps the bot from lapsing unless the level's `lapse` is above 0.99, so the
    // best move is expected.
    random: () => 0.99,
    expired: () => false,
    spend: () => false,
    remainingMs: () => 1,
  };
  const action = strategy.choose(context, actions, budget);
  rules.validateMove(table, playerId, action);
  return action;
}

it("refuses a state that contains the order of the cards", () => {
  expect(strategy.readState(positions.buy)).toBeNull();
  expect(strategy.readState(viewFor(rules, positions.buy, 1))).not.toBeNull();
});

it("finds a legal move at every level in unusual positions", () => {
  for (const [name, table] of Object.entries(positions)) {
    // Without a player on turn there is nobody to decide for.
    if (table.turn === null) continue;
    for (const level of ["easy", "medium", "expert"] as const) {
      expect(decide(table, level).type, name).toEqual(expect.any(String));
    }
  }
});

it("considers one bid between the lowest and all its cash, and passes above its limit", () => {
  const { auction } = positions.auction;
  const bids = (table: PropertyState) =>
    movesWorthWeighing(table, table.turn!, "expert").filter(({ type }) => type === "bid");
  expect(bids(positions.auction).length).toBe(3);
  expect(decide(positions.auction, "expert").type).toBe("bid");
  const dear = { ...positions.auction, auction: { ...auction!, highBid: 900 } };
  // The listed bids must rise with the high bid: after 900, the lowest is 901. A bid above the
  // bot's ceiling scores -20, so passing with 0 wins.
  const choices = dear.choices.map((choice) =>
    choice.type === "bid" ? { ...choice, amount: 901 } : choice,
  );
  const context = { state: { ...dear, choices } as PropertyState, playerId: dear.turn!, seat: 0 };
  const budget = {
    random: () => 0.99,
    expired: () => false,
    spend: () => false,
    remainingMs: () => 1,
  };
  expect(strategy.choose(context, strategy.actions(context), budget).type).toBe("pass");
});

it("creates an offer that completes its district, and sends it", () => {
  // Player 1 holds deed 1 and needs deed 3 from player 2, which is the deed requested at the end.
  let table = position({ seats: 2, owned: { 1: [1, 5], 2: [3, 37] } });
  const steps: string[] = [];
  // The loop ends when the offer is sent or the turn moves on. The limit of 8 stops a bot that
  // keeps editing.
  for (let count = 0; count < 8 && table.turn === 1 && table.phase !== "tradeReply"; count += 1) {
    const action = decide(table, "expert");
    steps.push(action.type);
    table = rules.applyMove(table, 1, action, random) as PropertyState;
  }
  expect(steps[0]).toBe("tradeStart");
  expect(steps.at(-1)).toBe("tradeSend");
  expect(table.trade!.requestedDeeds).toEqual([3]);
});
