import type { PropertyAction, PropertyState } from "../../state";

/** An offer that will be sent with this amount of cash. Positive if the sender pays. */
export interface OfferPlan {
  id: number;
  cash: number;
}

/**
 * The next move needed to send the offer. The rules require several: `tradeCashEdit` if an amount
 * is already set, then `tradeCash`, then `tradeSend`. Returns null if none of them is possible.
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
