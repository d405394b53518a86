/*
 * Lists the legal actions for a player in the current phase without changing the state.
 * `choicesFor` takes the fixed choices from `baseChoices` and adds amounts for auctions and trade
 * drafts. Phases without a case of their own go to `managementChoices`, which combines the way to
 * continue with bank and trade actions.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { bankDraftChoices } from "./bankOrders";
import { managementLines } from "./bankRegister";
import { deedPrice } from "./board";
import { claimableStreets } from "./claims";
import { kit } from "./kit";
import { minimumBid } from "./property";
import type { PropertyAction, PropertyState } from "./state";
import { tradeCashRange, tradeChoices } from "./trades";

export const BAIL = 50;

/** What the player on turn can do. Ranges of amounts are listed by both ends. */
export function choicesFor(state: PropertyState, player: PlayerId): PropertyAction[] {
  const choices = baseChoices(state, player);
  if (state.phase === "auction") {
    // With a minimum of 75 and 200 in cash, this lists bids of 75 and 200. With exactly 75 there
    // is one bid, and with 60 the player can only pass.
    const [low, high] = [minimumBid(state.auction!), state.cash[player]!];
    if (low <= high) choices.push({ type: "bid", amount: low });
    if (low < high) choices.push({ type: "bid", amount: high });
  } else if (state.phase === "tradeDraft") {
    const { id } = state.trade!;
    // The set drops the second end when both are equal, so an amount isn't listed twice.
    for (const amount of new Set(tradeCashRange(state))) {
      choices.push({ type: "tradeCash", id, amount });
    }
  }
  return choices;
}

/**
 * Gives the choices without the amounts that `choicesFor` adds.
 */
export function baseChoices(state: PropertyState, player: PlayerId): PropertyAction[] {
  switch (state.phase) {
    case "draft":
      return state.draft!.offers[player]!.map((position) => ({ type: "draftReturn", position }));
    case "buy": {
      const canPay = state.cash[player]! >= deedPrice(state.positions[player]!);
      return canPay ? [{ type: "buy" }, { type: "decline" }] : [{ type: "decline" }];
    }
    case "auction":
      return [{ type: "pass" }];
    case "buildingClaims": {
      const streets = claimableStreets(state, player, state.auction!.piece!);
      const claims = streets.map((position): PropertyAction => ({ type: "claim", position }));
      return [{ type: "skipClaim" }, ...claims];
    }
    case "bankDraft":
      return bankDraftChoices(state);
    case "tradeDraft":
    case "tradeReply":
      return tradeChoices(state);
    case "finished":
      return [];
    default:
      return managementChoices(state, player);
  }
}

/**
 * The choices before and after a roll, in detention and in debt: how to continue, and everything
 * about deeds, buildings and trades.
 */
function managementChoices(state: PropertyState, player: PlayerId): PropertyAction[] {
  const { phase, debt } = state;
  const isDebt = phase === "debt";
  // A debtor may manage even when `managementLeft` is used up, because selling or mortgaging may
  // be the way to raise the cash.
  const mayManage = isDebt || state.managementLeft > 0;
  const lines = mayManage ? managementLines(state, player, isDebt) : [];
  const choices: PropertyAction[] = [];
  // Bankruptcy is offered only if the cash is too low and there are no management lines left.
  // Until then, the debtor has to use those lines or trade.
  if (isDebt) {
    if (state.cash[player]! >= debt!.amount) choices.push({ type: "payDebt" });
    else if (lines.length === 0) choices.push({ type: "bankrupt" });
  } else if (phase === "post") {
    choices.push({ type: "endTurn" });
  } else {
    choices.push({ type: "roll" });
    if (phase === "detention") {
      if (state.cash[player]! >= BAIL) choices.push({ type: "jailPay" });
      for (const deck of state.heldCards[player]!) choices.push({ type: "jailCard", deck });
    }
  }
  choices.push(...lines);
  // A debt carries its own flags, so a bank order or trade used earlier in the turn doesn't block
  // one for the debt.
  const { bankUsed, tradeUsed } = isDebt ? debt! : state;
  // No lines also means no bank order, which covers the case where managing isn't allowed.
  if (lines.length > 0 && !bankUsed) choices.push({ type: "bankStart" });
  if (!tradeUsed) {
    for (const recipient of kit.seatsAfter(state, player)) {
      if (recipient !== player) choices.push({ type: "tradeStart", recipient });
    }
  }
  return choices;
}
