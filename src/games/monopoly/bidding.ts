/*
 * Gives a bot concrete amounts to weigh for auction bids and trade cash. A valuation becomes one
 * wanted amount, which is fitted into the range that the listed choices span and appended to
 * copies of them, so the state's own choices stay untouched.
 */
import type { BotLevel } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces } from "./board";
import { bidLimit, cashReserve, policyLevels, type TradePlan, tradePlan } from "./policy";
import { minimumBid } from "./property";
import type { ActionType, PropertyAction, PropertyState } from "./state";

const MIN_STEP = 10;
const STEPS = 4;

/**
 * A quarter of the gap, rounded up, but at least 10: from 100 to 180 gives 20, from 100 to 120
 * gives 10.
 */
export const stepTo = (from: number, ceiling: number) =>
  Math.max(MIN_STEP, Math.ceil((ceiling - from) / STEPS));

export function bidCeiling(state: PropertyState, player: PlayerId, level: BotLevel): number {
  const { auction, cash } = state;
  if (!auction) return 0;
  const spendable = Math.max(0, (cash[player] ?? 0) - cashReserve(state, player, level));
  // For a building, half the price of the auctioned position counts, so 200 gives 100 before the
  // level's factor.
  const value =
    auction.kind === "deed"
      ? bidLimit(state, auction.position, player, level)
      : ((boardSpaces[auction.position]?.price ?? 100) / 2) * policyLevels[level].bidFactor;
  return Math.floor(Math.min(spendable, value));
}

/** The best trade for the player who is drafting an offer. */
export function draftedPlan(state: PropertyState, level: BotLevel): TradePlan | null {
  const { phase, trade } = state;
  return phase === "tradeDraft" && trade
    ? tradePlan(state, trade.sender, trade.recipient, level)
    : null;
}

/**
 * The listed choices, plus the one amount between both ends of the range that the bot would choose.
 */
export function movesWorthWeighing(
  state: PropertyState,
  player: PlayerId,
  level: BotLevel,
): PropertyAction[] {
  const { choices, auction, phase, players, cash } = state;
  const listed = choices.map((choice) => ({ ...choice }));
  if (phase === "auction" && auction) {
    const ceiling = bidCeiling(state, player, level);
    const lowest = minimumBid(auction);
    const rivals = players.filter((each) => each !== player && !auction.passed.includes(each));
    const richest = Math.max(0, ...rivals.map((rival) => cash[rival] ?? 0));
    // With a lowest bid of 50 and a ceiling of 130, the step leads to 70, but if the richest
    // remaining rival has 60, 61 is the cap. A ceiling under the lowest bid still yields the
    // lowest bid.
    const wanted = Math.min(ceiling, lowest + stepTo(lowest, ceiling), richest + 1);
    return withAmount(listed, "bid", Math.max(lowest, wanted));
  }
  const plan = draftedPlan(state, level);
  return plan ? withAmount(listed, "tradeCash", plan.cash) : listed;
}

function withAmount(choices: PropertyAction[], type: ActionType, wanted: number): PropertyAction[] {
  const ranged = choices.filter((choice) => choice.type === type && choice.amount !== undefined);
  if (ranged.length < 2) return choices;
  const amounts = ranged.map((choice) => choice.amount!);
  // With ends of 10 and 300, a wanted 420 becomes 300, which is already listed, so nothing is
  // added.
  const amount = Math.min(Math.max(...amounts), Math.max(Math.min(...amounts), Math.round(wanted)));
  if (amounts.includes(amount)) return choices;
  return [...choices, { ...ranged[0]!, amount } as PropertyAction];
}
