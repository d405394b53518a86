import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import { writeText } from "@/runtime/markup";
import { createRack, type Rack } from "@/runtime/rack/rack";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { cardName } from "../../cards/cardName";
import { renderCardFace } from "../../cards/cards";
import { type CardCode, rankOf, type Suit, suitOf } from "../../cards/identity";
import type { HaftKhabisState } from "../rules";
import { cardHeight, handLayout } from "./handLayout";
import { type HaftKhabisTable, playableCards } from "./view";

/** The viewer's hand, in rows that partly cover the row above. */
export interface HandZone {
  element: HTMLElement;
  rack: Rack;
  /** Returns the cards that are new in the hand, in its order. */
  update(state: HaftKhabisState): CardCode[];
  /** Call this when the size of the element has changed, before the next paint. */
  resize(): void;
  clearNewMarks(): void;
}

const SUIT_ORDER: readonly Suit[] = ["S", "H", "C", "D"];
/** Room for a selected card, which moves up. */
const MARGIN = { side: 4, foot: 10 };
/** With more cards than these, the hand gets more of the table's height. */
const EXTENDED = 7;
const CROWDED = 12;

/** By suit, alternating black and red, then by rank. */
export function sortHaftKhabisHand(cards: readonly CardCode[]): CardCode[] {
  const place = (card: CardCode) => SUIT_ORDER.indexOf(suitOf(card)) * 100 + rankOf(card);
  return [...cards].sort((a, b) => place(a) - place(b));
}

export function buildHand(table: HaftKhabisTable): HandZone {
  const note = table.el("p", { className: "haft-empty" });
  const element = table.el("div", { className: "haft-hand", children: [note] });
  const rack = createRack({
    element,
    className: "haft-card",
    draw: renderCardFace,
    onPick: (card) => table.pickCard(card),
    onRefuse: (card) => table.refuseCard(card),
  });
  let shown: { owner: PlayerId | null; cards: CardCode[] } = { owner: null, cards: [] };
  const newCards = new Set<CardCode>();
  let cancelMeasuring = () => {};
  /** A new height lays the hand out again, which would delay the frame that shows a move. */
  const changeHeight = latestAfterPaint();
  /** Kept, because measuring during an update would force a layout. */
  let size = { width: 0, height: 0 };

  function layOut(): void {
    const { cards } = shown;
    const { width, height } = size;
    if (cards.length === 0 || width <= 0 || height <= 0) return;
    const { columns, cardWidth, gap, step } = handLayout(cards.length, width, height);
    const rows = Math.ceil(cards.length / columns);
    element.dataset.stacked = `${rows > 1}`;
    const whole = cardHeight(cardWidth);
    const rowHeight = rows > 1 ? step : whole;
    // Custom properties would restyle everything in the cards.
    Object.assign(element.style, {
      gridTemplateColumns: `repeat(${2 * columns}, ${(cardWidth - gap) / 2}px)`,
      columnGap: `${gap}px`,
      gridAutoRows: `${rowHeight}px`,
      // Extra height of the last row, which no other row covers.
      paddingBottom: `${whole - rowHeight + 3}px`,
    });
    // Each card spans two columns of the grid, so that a short last row can be centred.
    const lastRow = columns * (rows - 1);
    for (const [index, card] of cards.entries()) {
      const start = columns * rows - cards.length + 1;
      rack.buttonOf(card)!.style.gridColumnStart = index === lastRow ? `${start}` : "auto";
    }
    measureLater();
  }

  /** Reads positions after the paint, to avoid a forced layout. */
  function measureLater(): void {
    cancelMeasuring();
    cancelMeasuring = afterPaint(() => {
      rack.showChoice();
      showMore();
    });
  }

  /** Marks whether the hand can be scrolled down. */
  function showMore(): void {
    const below = element.scrollHeight - element.clientHeight - element.scrollTop;
    element.dataset.more = `${below > 6}`;
  }

  element.addEventListener("scroll", showMore, { passive: true });

  return {
    element,
    rack,
    resize() {
      size = {
        width: element.clientWidth - MARGIN.side,
        height: element.clientHeight - MARGIN.foot,
      };
      layOut();
    },
    clearNewMarks: () => newCards.clear(),
    update(state) {
      const cards = sortHaftKhabisHand(table.hand.cards);
      const { owner } = table;
      const isSameHand = owner === shown.owner && shown.cards.length > 0;
      const added = isSameHand ? cards.filter((card) => !shown.cards.includes(card)) : [];
      if (!isSameHand) newCards.clear();
      for (const card of added) newCards.add(card);
      const isChanged = cards.join() !== shown.cards.join();
      shown = { owner, cards };

      const playable = table.mayAct(state) ? playableCards(table) : new Set();
      const isOnTurn = table.mayAct(state) && table.hand.complete;
      rack.update(
        cards.map((card) => ({
          key: card,
          label: cardName(table, card),
          available: playable.has(card),
          pressed: card === table.selection?.card,
          marks: { new: newCards.has(card) ? "true" : null },
        })),
      );
      const surface = element.parentElement!;
      surface.toggleAttribute("data-watching", table.spectating());
      changeHeight(() => {
        surface.toggleAttribute("data-extended", cards.length > EXTENDED);
        surface.toggleAttribute("data-crowded", cards.length > CROWDED);
      });
      if (!isSameHand) changeHeight.flush();
      element.dataset.turn = `${isOnTurn}`;
      const n = table.fmt()(cards.length);
      // Spectators have no hand; the note explains that instead.
      if (owner === null) element.removeAttribute("aria-label");
      else element.setAttribute("aria-label", table.text("ui.a11y.handCount", { n }));
      const isPlain = cards.length > 0 || table.hand.hidden;
      writeText(note, isPlain ? "" : emptyHandText(table, state));
      if (isChanged) layOut();
      else measureLater();
      return added;
    },
  };
}

function emptyHandText(table: HaftKhabisTable, { phase }: HaftKhabisState): string {
  if (phase === FINISHED_PHASE) return table.endText("ui.finished");
  return table.text(table.owner === null ? "ui.hiddenHands" : "ui.syncing");
}
