import { buildElement } from "@/runtime/markup";
import type { PlayerId } from "@/runtime/rules/state";
import { previewBankLines } from "../bankRegister";
import { buildingAdvice, cashAdvice } from "./bankAdvice";
import { auctionAdvice, purchaseAdvice, tradeReplyAdvice } from "./dealAdvice";
import type { PaneContext, TableAdvice } from "./paneContext";

/**
 * Tells the player on turn what an expert bot would do. The advice is computed from each state, and
 * never sends a move.
 */

export function turnAdvice(context: PaneContext): TableAdvice | null {
  const seat = decider(context);
  if (seat === null) return null;
  const { phase, mainPlayer, trade } = context.state;
  if (phase === "buy" && mainPlayer === seat) return purchaseAdvice(context, seat);
  if (phase === "auction") return auctionAdvice(context, seat);
  return phase === "tradeReply" && trade ? tradeReplyAdvice(context, seat, trade) : null;
}

/**
 * Advice on what to build next, or on what to sell for a debt. Includes the staged lines of the
 * bank order.
 */
export function estateAdvice(context: PaneContext): TableAdvice | null {
  const seat = decider(context);
  if (seat === null) return null;
  const { state } = context;
  const { phase, debt, bankOrder, choices } = state;
  const projected = previewBankLines(state, seat, bankOrder?.ops ?? []);
  if (phase === "debt" || (phase === "bankDraft" && bankOrder?.origin === "debt")) {
    if (debt?.payer !== seat) return null;
    return cashAdvice(context, projected, seat, debt.amount - projected.cash[seat]!);
  }
  const mayBuild = choices.some(({ type }) => type === "build" || type === "claim");
  return mayBuild ? buildingAdvice(context, projected, seat) : null;
}

function decider({ enabled, mySeat, state }: PaneContext): PlayerId | null {
  return enabled && state.turn === mySeat ? mySeat : null;
}

export function adviceLine(
  context: PaneContext,
  advice: TableAdvice | null = turnAdvice(context),
): HTMLElement | null {
  if (!advice) return null;
  const { doc } = context;
  const title = buildElement(doc, "strong", { text: advice.title });
  return buildElement(doc, "p", {
    className: "monopoly-advice",
    children: [title, " ", advice.reason],
  });
}
