import { writeText } from "@/runtime/markup";
import { createRack, type Rack } from "@/runtime/rack/rack";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { cardName } from "../../cards/cardName";
import { renderCardFace } from "../../cards/cards";
import { suitOf } from "../../cards/identity";
import type { HokmState } from "../rules";
import { sortHand } from "../tricks";
import {
  commandMode,
  type HokmTable,
  isHoldingLastHand,
  mayPlayCard,
  onlyCard,
  openCards,
  resolvedTrick,
} from "./view";
import { handRule, trickReason } from "./words";

const CARDS_IN_ROW = 7;

/** The player's own hand in rows of seven, with a line of text above it. */
export interface HandZone {
  heading: HTMLElement;
  element: HTMLElement;
  rack: Rack;
  update(state: HokmState): void;
}

export function buildHandZone(table: HokmTable): HandZone {
  const title = table.el("h3", { className: "hokm-hand-title" });
  const rule = table.el("span", { attrs: { id: "hokm-hand-rule" } });
  const reason = table.el("span", { className: "hokm-trick-reason" });
  const heading = table.el("div", {
    className: "hokm-hand-heading",
    attrs: { dir: table.host?.dir ?? "rtl" },
    children: [title, rule, reason],
  });
  const element = table.el("div", {
    className: "hokm-hand-zone",
    attrs: { "aria-label": table.text("ui.a11y.yourHand"), "aria-describedby": "hokm-hand-rule" },
  });
  const rack = createRack({
    element,
    className: "hokm-hand-card",
    draw: renderCardFace,
    onPick: (card) => table.selectCard(card),
    onRefuse: () => table.refuseCard(),
  });

  return {
    heading,
    element,
    rack,
    update(state) {
      const mode = commandMode(table, state);
      const cards = isHoldingLastHand(table, state) ? [] : table.hand.cards;
      const mayPlay = mayPlayCard(table, state);
      const open = openCards(table, state);
      const only = onlyCard(table, state);
      // While the hakem names trump, the cards are readable but not playable.
      element.toggleAttribute("data-waiting", !mayPlay && mode !== "choose-trump");
      rack.update(
        sortHand(cards, state.trump).map((card) => {
          const isOpen = open.includes(card);
          const name = cardName(table, card);
          const isBlocked = mayPlay && !isOpen;
          return {
            key: card,
            label: isBlocked ? table.text("ui.cardUnavailable", { card: name }) : name,
            available: mayPlay && isOpen,
            pressed: card === table.selected,
            marks: {
              blocked: isBlocked ? "true" : null,
              forced: card === only ? "true" : null,
              trump: suitOf(card) === state.trump ? "true" : null,
              sent: card === table.sent ? "true" : null,
            },
          };
        }),
      );
      element.dataset.rows = cards.length > CARDS_IN_ROW ? "2" : "1";
      const trick = resolvedTrick(table, state);
      const isOver = state.phase === FINISHED_PHASE;
      element.hidden = table.spectating();
      writeText(title, cards.length > 0 ? table.counted("ui.yourHand", cards.length) : "");
      if (!table.isRevealing) {
        writeText(rule, trick || isOver || table.spectating() ? "" : handRule(table, state));
        writeText(reason, trick ? trickReason(table, state, trick) : "");
      }
      heading.dataset.actionable = `${mayPlay}`;
    },
  };
}
