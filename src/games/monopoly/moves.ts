/*
 * Maps each type of action to the function that carries it out. `playMove` looks up the entry and
 * runs it on the given state, without checking whether the move is legal. Most entries adapt their
 * arguments for functions in other modules; buying a deed and managing property are handled here.
 */
import type { RulesRandom } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import { auctionStep, claimStep, openDeedAuction, startBuild } from "./auctions";
import { closeBankOrder, commitBankOrder, editBankOrder, openBankOrder } from "./bankOrders";
import { applyBankOp } from "./bankRegister";
import { transferEstate } from "./bankruptcy";
import { deedPrice } from "./board";
import { finishTable } from "./ending";
import { settlePayments } from "./landing";
import type { ActionOf, ActionType, BankLine, PropertyAction, PropertyState } from "./state";
import { openTrade, tradeStep } from "./trades";
import { buyFreedom, endRoll, returnDraftDeed, rollDice } from "./turns";

type Play<Type extends ActionType> = (
  state: PropertyState,
  player: PlayerId,
  move: ActionOf<Type>,
  random: RulesRandom,
) => void;

/** Applies a legal move to the given state. */
export function playMove(
  state: PropertyState,
  player: PlayerId,
  move: PropertyAction,
  random: RulesRandom,
): void {
  // The cast is needed because the compiler can't link the looked-up entry to the type of this
  // particular move.
  const play = MOVES[move.type] as Play<ActionType>;
  play(state, player, move, random);
}

/**
 * The mapped type requires an entry for every action type, so a new action doesn't compile until
 * it is added here.
 */
const MOVES: { readonly [Type in ActionType]: Play<Type> } = {
  // The resigning player is passed as the loser and ranks last whatever their worth.
  resign: (state, player) => finishTable(state, "resign", player),
  draftReturn: (state, player, { position }) => returnDraftDeed(state, player, position),
  roll: (state, _player, _move, random) => rollDice(state, random),
  endTurn: endRoll,
  jailPay: (state) => buyFreedom(state, null),
  jailCard: (state, _, { deck }) => buyFreedom(state, deck),

  buy: buyDeed,
  decline: openDeedAuction,
  // Bids and passes share one step, where `null` stands for passing. Claims below work the same
  // way.
  bid: (state, player, { amount }) => auctionStep(state, player, amount),
  pass: (state, player) => auctionStep(state, player, null),
  claim: (state, player, { position }) => claimStep(state, player, position),
  skipClaim: (state, player) => claimStep(state, player, null),

  build: manage,
  sell: manage,
  sellGroup: manage,
  mortgage: manage,
  redeem: manage,
  bankStart: openBankOrder,
  bankUndo: (state) => editBankOrder(state, null),
  bankCancel: closeBankOrder,
  bankCommit(state, player) {
    // A line returned from the commit is built through `startBuild`, like a single build outside
    // an order.
    const contested = commitBankOrder(state);
    if (contested) startBuild(state, player, contested.position);
  },

  // Settling retries the open debt first and then continues with the payments queued behind it.
  payDebt: (state, _player, _move, random) => settlePayments(state, random),
  bankrupt(state, player) {
    // The estate must move first, because `finishTable` ranks players by their current worth and
    // clears the debt.
    transferEstate(state, player);
    finishTable(state, "bankruptcy", player);
  },

  tradeStart: (state, player, { recipient }) => openTrade(state, player, recipient),
  tradeDeed: tradeStep,
  tradeCard: tradeStep,
  tradeCash: tradeStep,
  tradeCashEdit: tradeStep,
  tradeRedeem: tradeStep,
  tradeSend: tradeStep,
  tradeCancel: tradeStep,
  tradeAccept: tradeStep,
  tradeReject: tradeStep,
  tradeCounter: tradeStep,
};

/**
 * Doesn't check the cash: `baseChoices` offers `buy` only if the player can pay the price.
 */
function buyDeed(state: PropertyState, player: PlayerId): void {
  const position = state.positions[player]!;
  const amount = deedPrice(position);
  state.cash[player]! -= amount;
  state.owners[position] = player;
  state.phase = "post";
  state.receipts.push({ type: "purchase", player, position, amount });
}

/** Adds the line to the open order, or applies it at once if there is none. */
function manage(state: PropertyState, player: PlayerId, { type, position }: BankLine): void {
  if (state.phase === "bankDraft") {
    editBankOrder(state, { type, position });
    return;
  }
  // Lines applied at once use up the allowance for managing, except while paying a debt. Edits of
  // an open order return above and don't count here.
  if (state.phase !== "debt") state.managementLeft -= 1;
  // Building goes through `startBuild` and returns early, so the receipt below is for the other
  // kinds of lines.
  if (type === "build") {
    startBuild(state, player, position);
    return;
  }
  applyBankOp(state, player, { type, position });
  state.receipts.push({ type, player, position });
}
