/*
 * Walks the deeds, then the kept cards, then the cash. Buildings are sold first, so deeds change
 * hands bare and the proceeds join the cash passed on. Without a creditor, deeds become unowned
 * and unmortgaged, cards return to their decks and the cash is dropped.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { sellBuildings } from "./bankRegister";
import { deedPositions, mortgageInterest } from "./board";
import { KEPT_CARD } from "./cards";
import type { PropertyState } from "./state";

/** Transfers everything that the player owns to the creditor. Changes the given state. */
export function transferEstate(state: PropertyState, player: PlayerId): void {
  const { cash, owners, buildings, mortgages, heldCards, deck } = state;
  const creditor = state.debt?.creditor ?? null;
  let interest = 0;
  for (const position of deedPositions) {
    if (owners[position] !== player) continue;
    cash[player]! += sellBuildings(state, position, buildings[position] ?? 0);
    owners[position] = creditor;
    if (creditor === null) delete mortgages[position];
    else if (mortgages[position]) interest += mortgageInterest(position);
  }
  for (const held of heldCards[player]!) {
    if (creditor === null) deck[held].push(KEPT_CARD[held]);
    else heldCards[creditor]!.push(held);
  }
  if (creditor !== null) {
    // The creditor's cash stops at zero and the shortfall becomes a charge: 20 + 10 - 50 leaves
    // -20, so 0 in cash and 20 charged.
    const left = cash[creditor]! + cash[player]! - interest;
    cash[creditor] = Math.max(0, left);
    if (left < 0) state.closingCharges[creditor] = -left;
  }
  heldCards[player] = [];
  cash[player] = 0;
  state.receipts.push({ type: "insolvent", player, other: creditor, amount: interest });
}
