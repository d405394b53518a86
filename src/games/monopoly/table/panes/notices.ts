/*
 * Picks the few events of a new state that deserve a notice of their own. The change of round is
 * found by comparing the two states, and the rest comes from the receipts. Later entries matter
 * more, so the order of the pushes is part of the result.
 */
import type { FeedbackIcon } from "@/runtime/feedbackIcons";
import { roundLimit } from "../../board";
import type { PropertyState } from "../../state";
import type { PaneContext } from "../paneContext";
import { moneyText, spaceName } from "../words";
import type { Viewer } from "./journal";

export interface Notice {
  text: string;
  icon: FeedbackIcon;
}

/** What the player must not miss, with the most important notice last. */
export function noticesOf(context: PaneContext, viewer: Viewer, before: PropertyState): Notice[] {
  const { state, t, name } = context;
  const { receipts, round, players, phase, mainPlayer } = state;
  const notices: Notice[] = [];
  const isOver = phase === "finished";
  if (round !== before.round && !isOver) {
    // With a limit of 10, round 9 leaves 1 and announces two rounds, counting the current one;
    // round 10 leaves 0 and is the last.
    const left = roundLimit(players.length) - round;
    if (left < 2) {
      notices.push({ text: t(`ui.notice.${left ? "twoLeft" : "lastRound"}`), icon: "turn" });
    }
  }
  // The notice about rounds is for spectators too. Everything below depends on who is watching.
  if (viewer === null) return notices;
  // A drawn card in the same receipts suppresses the notice about detention.
  const hasDrawn = receipts.some(({ type }) => type === "card");
  for (const { type, player, other, position, amount } of receipts) {
    if (type === "tradeDeclined" && other === viewer) {
      // The original offer comes from the main player, so a declined offer of anybody else was a
      // counter-offer.
      const key = viewer === mainPlayer ? "tradeDeclined" : "counterDeclined";
      notices.push({ text: t(`ui.notice.${key}`, { name: name(player) }), icon: "move" });
    } else if (type === "trade" && player === viewer) {
      notices.push({ text: t("ui.notice.tradeAccepted", { name: name(other!) }), icon: "move" });
    } else if (type === "detained" && player === viewer && !hasDrawn && !isOver) {
      notices.push({ text: t("ui.notice.detained"), icon: "turn" });
    } else if (type === "auctionWon" && player === viewer) {
      const values = { pos: spaceName(context, position), amount: moneyText(context, amount) };
      notices.push({ text: t("ui.notice.auctionWon", values), icon: "move" });
    }
  }
  return notices;
}
