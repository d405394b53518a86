import type { PropertyAction, PropertyState } from "../../state";

/** An offer that is to be sent with this cash, positive from the sender. */
export interface OfferPlan {
  id: number;
  cash: number;
}

/**
 * The rules take the cash before the offer, and open a chosen amount before they take another: each
 * answer leads to the next move, the last of which sends the offer. Null when there is no way on.
 */
export function nextStep(
  { trade, choices }: PropertyState,
  plan: OfferPlan,
): PropertyAction | null {
  const find = (type: PropertyAction["type"]) => choices.find((choice) => choice.type === type);
  if (trade?.cashFromSender === plan.cash) return find("tradeSend") ?? null;
  if (find("tradeCash")) return { type: "tradeCash", id: plan.id, amount: plan.cash };
  return find("tradeCashEdit") ?? null;
}
