/*
 * Runs the negotiation of one trade, kept in `state.trade`, through the phases tradeDraft and
 * tradeReply. openTrade starts a draft, tradeChoices lists the moves for the current phase, and
 * tradeStep applies one. Sending passes the turn to the recipient, and a counteroffer swaps the
 * roles and goes back to the draft. Accepting, rejecting and cancelling clear the trade and
 * restore the phase and turn from which it was opened. evaluateTrade decides whether an offer can
 * be sent or accepted, and also computes the result.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { deedPositions } from "./board";
import { deedTradable } from "./property";
import type { DeckName, ManagementPhase, PropertyAction, PropertyState, TradeOffer } from "./state";
import { evaluateTrade } from "./tradeTerms";

/**
 * Offers are composed in several moves. The recipient can accept, reject, or make one counteroffer.
 */

const MAX_EDITS = 64;

/**
 * Needs an open trade. The first choice closes it, so there is a way out even if the offer is
 * invalid or no edits are left.
 */
export function tradeChoices(state: PropertyState): PropertyAction[] {
  const offer = state.trade!;
  const { id, sender, recipient, editsLeft } = offer;
  const isDraft = state.phase === "tradeDraft";
  const isValid = typeof evaluateTrade(state, offer, offer.recipientRedeems) !== "string";
  const choices: PropertyAction[] = [{ type: isDraft ? "tradeCancel" : "tradeReject", id }];
  if (isValid) choices.push({ type: isDraft ? "tradeSend" : "tradeAccept", id });
  if (!isDraft && !offer.countered) choices.push({ type: "tradeCounter", id });
  // Edits are limited so that a negotiation ends. Sending and countering refill the count, and one
  // counteroffer is possible, so choices from this list allow at most four stages of 64 edits, 256
  // in all.
  if (editsLeft === 0) return choices;
  // Whoever is to move can redeem what they would receive: the requested deeds for the sender in a
  // draft, the offered deeds for the recipient in a reply.
  for (const position of isDraft ? offer.requestedDeeds : offer.offeredDeeds) {
    if (state.mortgages[position]) choices.push({ type: "tradeRedeem", id, position });
  }
  if (!isDraft) return choices;
  if (offer.cashEntered) choices.push({ type: "tradeCashEdit", id });
  const parties = [sender, recipient];
  for (const position of deedPositions) {
    if (parties.some((owner) => deedTradable(state, owner, position))) {
      choices.push({ type: "tradeDeed", id, position });
    }
  }
  for (const owner of parties) {
    for (const deck of state.heldCards[owner]!)
      choices.push({ type: "tradeCard", id, owner, deck });
  }
  return choices;
}

/**
 * The range of `cashFromSender`, from all of the recipient's cash (negative) to all of the
 * sender's. Null if the amount is already set.
 */
export function tradeCashRange(state: PropertyState): readonly [number, number] | null {
  const { sender, recipient, cashEntered, editsLeft } = state.trade!;
  // Setting an amount costs an edit, so there is no range once the edits are used up.
  if (cashEntered || editsLeft === 0) return null;
  // `0 -` avoids -0, which saves don't preserve.
  return [0 - state.cash[recipient]!, state.cash[sender]!];
}

/**
 * Leaves `turn` alone, so the sender should already be the player to move.
 */
export function openTrade(state: PropertyState, sender: PlayerId, recipient: PlayerId): void {
  const origin = state.phase as ManagementPhase;
  // A trade opened while settling a debt is marked on that debt, which leaves the turn's own
  // `tradeUsed` unchanged.
  (origin === "debt" ? state.debt! : state).tradeUsed = true;
  state.trade = {
    id: state.moveSeq + 1,
    sender,
    recipient,
    offeredDeeds: [],
    requestedDeeds: [],
    cashFromSender: 0,
    senderRedeems: [],
    recipientRedeems: [],
    offeredCards: [],
    requestedCards: [],
    countered: false,
    cashEntered: false,
    origin,
    originActor: sender,
    editsLeft: MAX_EDITS,
  };
  state.phase = "tradeDraft";
}

/**
 * Expects a move that is currently allowed, since the choices aren't checked again here. Moves
 * that end the trade break out to the shared closing steps; the others return early and keep it
 * open.
 */
export function tradeStep(state: PropertyState, player: PlayerId, move: PropertyAction): void {
  const offer = state.trade;
  if (!offer) throw new Error("Missing trade");
  const other = player === offer.sender ? offer.recipient : offer.sender;
  switch (move.type) {
    case "tradeSend":
      // The recipient gets a full count of edits for the reply.
      offer.editsLeft = MAX_EDITS;
      state.phase = "tradeReply";
      state.turn = offer.recipient;
      return;
    case "tradeCounter":
      // The turn stays where it is: the recipient, who was to reply, is now the sender of the new
      // offer.
      state.trade = counterOffer(offer, state.moveSeq + 1);
      state.phase = "tradeDraft";
      return;
    case "tradeAccept":
      accept(state, offer);
      break;
    case "tradeReject":
      state.receipts.push({ type: "tradeDeclined", player, other });
      break;
    case "tradeCancel":
      state.receipts.push({ type: "tradeWithdrawn", player, other });
      break;
    // What remains are the editing moves, and each costs one edit, even if it undoes an earlier
    // one.
    default:
      offer.editsLeft -= 1;
      edit(state, offer, player, move);
      return;
  }
  state.phase = offer.origin;
  // `originActor` survives the swap in a counteroffer, so the turn returns to the player who
  // opened the trade, not to the current sender.
  state.turn = offer.originActor;
  state.trade = null;
}

/** The counteroffer starts as the same exchange with swapped roles. */
function counterOffer(offer: TradeOffer, id: number): TradeOffer {
  // The swapped fields must follow the spread to replace the old ones. If the first sender was to
  // pay 100, the amount becomes -100 and the same player still pays. The amount can be entered
  // again because `cashEntered` is cleared.
  return {
    ...offer,
    id,
    sender: offer.recipient,
    recipient: offer.sender,
    offeredDeeds: offer.requestedDeeds,
    requestedDeeds: offer.offeredDeeds,
    cashFromSender: 0 - offer.cashFromSender,
    senderRedeems: offer.recipientRedeems,
    recipientRedeems: offer.senderRedeems,
    offeredCards: offer.requestedCards,
    requestedCards: offer.offeredCards,
    countered: true,
    cashEntered: false,
    editsLeft: MAX_EDITS,
  };
}

function accept(state: PropertyState, offer: TradeOffer): void {
  // The holdings are computed from the state at this moment. A refusal throws before anything is
  // assigned, so the state isn't partly changed.
  const after = evaluateTrade(state, offer, offer.recipientRedeems);
  if (typeof after === "string") throw new Error("Invalid accepted trade");
  Object.assign(state, after);
  const { offeredDeeds, requestedDeeds, offeredCards, requestedCards } = offer;
  state.receipts.push({
    type: "trade",
    player: offer.sender,
    other: offer.recipient,
    offeredDeeds,
    requestedDeeds,
    offeredCards,
    requestedCards,
    amount: offer.cashFromSender,
  });
}

function edit(
  state: PropertyState,
  offer: TradeOffer,
  player: PlayerId,
  move: PropertyAction,
): void {
  const isSender = player === offer.sender;
  if (move.type === "tradeCashEdit") {
    offer.cashEntered = false;
  } else if (move.type === "tradeCash") {
    offer.cashFromSender = move.amount;
    offer.cashEntered = true;
  } else if (move.type === "tradeRedeem") {
    toggle<number>(isSender ? offer.senderRedeems : offer.recipientRedeems, move.position);
  } else if (move.type === "tradeCard") {
    const isOffered = move.owner === offer.sender;
    toggle<DeckName>(isOffered ? offer.offeredCards : offer.requestedCards, move.deck);
  } else if (move.type === "tradeDeed") {
    // The current owner decides the side: a deed of the sender is offered, another one is
    // requested.
    const isOffered = state.owners[move.position] === offer.sender;
    toggle<number>(isOffered ? offer.offeredDeeds : offer.requestedDeeds, move.position);
    const stays = (deeds: readonly number[]) => (deed: number) => deeds.includes(deed);
    // A deed taken out of the trade also loses its redemption. Otherwise evaluateTrade would
    // refuse the offer with "trade_terms".
    offer.recipientRedeems = offer.recipientRedeems.filter(stays(offer.offeredDeeds));
    offer.senderRedeems = offer.senderRedeems.filter(stays(offer.requestedDeeds));
  }
}

/**
 * Changes the list in place, so choosing the same entry twice restores the selection.
 */
function toggle<Entry>(list: Entry[], entry: Entry): void {
  const index = list.indexOf(entry);
  if (index < 0) list.push(entry);
  else list.splice(index, 1);
}
