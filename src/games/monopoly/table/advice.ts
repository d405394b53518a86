import { buildElement } from "@/runtime/markup";
import type { ActionType, BankLineType } from "../state";
import type { PaneContext } from "./paneContext";

/** A suggestion with the numbers behind it. */
export interface TableAdvice {
  title: string;
  reason: string;
  /** The space that it is about. */
  position?: number;
  /** The line that it recommends; absent when it is to wait. */
  action?: BankLineType | "claim";
  /** The button in the dock that it is for. */
  purchaseAction?: Extract<ActionType, "buy" | "decline">;
}

/** For the decision that the player has before them: a purchase, a bid, an offer. */
export function turnAdvice(_context: PaneContext): TableAdvice | null {
  return null;
}

/** What to build next, or what to sell for a debt. */
export function estateAdvice(_context: PaneContext): TableAdvice | null {
  return null;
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
