/*
 * Builds the middle of the table once and then adapts the same elements to each new state.
 * `update` passes the state to three parts: the stock button, the discard pile with its penalty
 * badge, and the suit with the order of play. Several steps compare the new state with what the
 * elements still show, to decide whether to animate, so these reads must come before the writes.
 * No state is remembered apart from the elements themselves.
 */
import { writeText } from "@/runtime/markup";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { cardName, suitName } from "../../cards/cardName";
import { renderCardBack, renderCardFace } from "../../cards/cards";
import { type CardCode, isRedSuit, JACK, rankOf, SUIT_SYMBOLS } from "../../cards/identity";
import { nextSeat } from "../actions";
import type { HaftKhabisState } from "../rules";
import { restartAnimation } from "./restartAnimation";
import { flowArrow, type HaftKhabisTable, openActions } from "./view";

/** The middle of the table: stock, discard pile, suit to follow and direction of play. */
export interface Centre {
  element: HTMLElement;
  update(state: HaftKhabisState): void;
  /**
   * There is no such element before the first `update`, which fills the pile.
   */
  topCard(): HTMLElement;
  stockCard: HTMLElement;
  /** Marks that the discard pile has become the new stock. */
  showShuffle(): void;
}

/**
 * Only this many cards from the top of the pile have elements; older ones are removed.
 */
const SEEN_CARDS = 3;

export function buildCentre(table: HaftKhabisTable): Centre {
  const part = (className: string, children: Node[] = [], attrs = {}) =>
    table.el("div", { className, attrs, children });
  // Hidden from screen readers, because the labels of the piles say the same.
  const caption = () =>
    table.el("span", { className: "haft-caption", attrs: { "aria-hidden": "true" } });
  const stockCard = table.el("span", { className: "haft-card" });
  renderCardBack(stockCard);
  const [stockCaption, pileCaption] = [caption(), caption()];
  // No click handler is attached here; `data-action` names what a click means.
  const stock = table.el("button", {
    className: "haft-pile haft-stock",
    attrs: { type: "button", "data-action": "draw" },
    children: [stockCard, stockCaption],
  });
  const cards = part("haft-cards");
  const penalty = table.el("span", { className: "haft-penalty", attrs: { role: "img" } });
  const pile = part("haft-pile", [cards, penalty, pileCaption]);
  const glyph = table.el("span", { className: "haft-suit-glyph" });
  const suitText = table.el("span", { className: "haft-suit-name" });
  const suit = part("haft-suit", [glyph, suitText], { role: "img" });
  const arrow = table.el("span", { className: "haft-glyph" });
  const next = table.el("span", { className: "haft-next" });
  const order = part("haft-dir", [arrow, next], { role: "img" });
  const element = part("haft-public", [stock, pile, part("haft-state", [suit, order])], {
    role: "group",
    "aria-label": table.text("ui.a11y.publicTable"),
  });
  writeText(pileCaption, table.text("ui.pile"));

  function updateStock({ deckCount, pendingDraw }: HaftKhabisState): void {
    // Drawing is closed while a move is pending or a card is selected. An empty stock doesn't
    // close it, because the rules can refill the stock from the discard pile.
    const mayDraw =
      !table.pending &&
      !table.selection &&
      openActions(table).some((action) => action.type === "draw");
    const n = table.fmt()(deckCount);
    stock.disabled = !mayDraw;
    stock.dataset.empty = `${deckCount === 0}`;
    writeText(stockCaption, table.text("ui.stock", { n }));
    const label = table.counted("ui.a11y.stock", deckCount);
    // The action is named only while the button can be used; otherwise the label just tells the
    // size of the stock.
    stock.setAttribute(
      "aria-label",
      mayDraw ? table.joined(drawLabel(table, pendingDraw), label) : label,
    );
  }

  /** Cards keep their elements, so that they move down smoothly when others cover them. */
  function updatePile(state: HaftKhabisState): void {
    const { discard, pendingDraw, turn } = state;
    const seen = discard.slice(-SEEN_CARDS);
    // Finds the elements by card. The key is `data-card-face`, which `buildCard` leaves to
    // `renderCardFace` to set.
    const lying = new Map(
      Array.from(cards.children as Iterable<HTMLElement>, (card) => [card.dataset.cardFace!, card]),
    );
    const kept = seen.filter((card) => lying.has(card));
    // True if the cards still shown are the lowest of the new ones. From A B C to B C D, B and C
    // stay, A goes and D is added on top. From B C D back to A B C, A would have to go underneath,
    // which appending can't do, so all three are rebuilt.
    const hasOnlyGrown = kept.every((card, index) => card === seen[index]);
    for (const [card, node] of lying) if (!hasOnlyGrown || !seen.includes(card)) node.remove();
    for (const [index, card] of seen.entries()) {
      const node = (hasOnlyGrown && lying.get(card)) || cards.appendChild(buildCard(card));
      const depth = seen.length - 1 - index;
      // The top card tilts between -2 and 2 degrees depending on the size of the pile: nine cards
      // give 9 % 5 - 2 = 2. The cards below lie at -4 and -10 degrees.
      const tilt = depth === 0 ? (discard.length % 5) - 2 : 2 - depth * 6;
      node.style.rotate = `${tilt}deg`;
      node.style.translate = `${-11 * depth}%`;
      node.toggleAttribute("data-top", depth === 0);
      // Only the top card is announced to screen readers.
      node.setAttribute("aria-hidden", `${depth > 0}`);
    }
    const n = table.fmt()(pendingDraw);
    const isOwed = pendingDraw > 0 && turn !== null;
    // Must be read before the text is replaced. It is true when a penalty appears or its number
    // changes, so repeated updates don't restart the animation.
    const isFresh = isOwed && penalty.textContent !== `+${n}`;
    penalty.hidden = !isOwed;
    writeText(penalty, isOwed ? `+${n}` : "");
    if (isFresh) restartAnimation(penalty);
    if (!isOwed) return;
    penalty.setAttribute("aria-label", table.text("ui.penaltyFor", { ...table.about(turn), n }));
  }

  function buildCard(card: CardCode): HTMLElement {
    const label = table.text("ui.a11y.topCard", { card: cardName(table, card) });
    const node = table.el("div", {
      className: "haft-card",
      attrs: { role: "img", "aria-label": label },
    });
    renderCardFace(node, card);
    return node;
  }

  function updateOrder(state: HaftKhabisState): void {
    const { topCard, direction, turn, phase } = state;
    const isByJack = rankOf(topCard) === JACK;
    const name = suitName(table, state.suit);
    const wasNamed = suitText.textContent !== "";
    const isNewSuit = wasNamed && isByJack && suitText.textContent !== name;
    // The element still holds the previous direction here. On the first update there is none, so
    // nothing counts as reversed.
    const isReversed = order.dataset.direction === `${-direction}`;
    suit.dataset.red = `${isRedSuit(state.suit)}`;
    suit.dataset.jack = `${isByJack}`;
    suit.setAttribute(
      "aria-label",
      table.text(isByJack ? "ui.a11y.suitByJack" : "ui.a11y.suit", { suit: name }),
    );
    writeText(glyph, SUIT_SYMBOLS[state.suit]);
    writeText(suitText, table.text("ui.activeSuit", { suit: name }));
    order.dataset.direction = `${direction}`;
    writeText(arrow, flowArrow(table, state));
    const isRunning = phase !== FINISHED_PHASE && turn !== null;
    // The player who follows the one on turn if nothing changes the order; nobody once the game is
    // over.
    const follower = isRunning ? nextSeat(state, turn) : null;
    writeText(next, follower === null ? "" : table.text("ui.nextUp", table.about(follower)));
    // Takes over the text just written, so it must come after `writeText`.
    order.setAttribute("aria-label", next.textContent);
    order.hidden = follower === null;
    if (isNewSuit) restartAnimation(suit);
    // With two players a change of direction makes no difference to who is next, so the arrow
    // isn't animated.
    if (isReversed && state.players.length > 2) restartAnimation(arrow);
  }

  return {
    element,
    stockCard,
    topCard: () => cards.lastElementChild as HTMLElement,
    update(state) {
      updateStock(state);
      updatePile(state);
      updateOrder(state);
    },
    showShuffle() {
      restartAnimation(stockCard);
    },
  };
}

/**
 * An open penalty changes what the same button does: it takes all the cards owed instead of one.
 */
export function drawLabel(table: HaftKhabisTable, pendingDraw: number): string {
  return pendingDraw > 0
    ? table.text("ui.takePenalty", { n: table.fmt()(pendingDraw) })
    : table.text("ui.draw");
}
