/** How a hand lies: so many cards in a row, and so far from one row to the next, which covers it. */
export interface HandLayout {
  columns: number;
  cardWidth: number;
  step: number;
}

export const CARD_GAP = 2;
/** A thumb must hit the part of a card that is seen. */
const LEAST_PX = 44;
const MOST_PX = 92;
/** What of a card is seen under the next row. */
const OPEN_SHARE = 0.74;

export function cardHeight(cardWidth: number): number {
  return Math.ceil((cardWidth * 158) / 112);
}

/** The largest cards of which so many fit. Where none do, the smallest, in rows that scroll. */
export function handLayout(count: number, width: number, height: number): HandLayout {
  const inRow = Math.max(1, Math.floor((width + CARD_GAP) / (LEAST_PX + CARD_GAP)));
  let best = layoutOf(Math.min(count, inRow), LEAST_PX);
  for (let columns = Math.min(count, inRow); columns > 0; columns--) {
    const fitting = Math.floor((width + CARD_GAP) / columns - CARD_GAP);
    const rows = Math.ceil(count / columns);
    for (let size = Math.min(MOST_PX, fitting); size > best.cardWidth; size--) {
      const layout = layoutOf(columns, size);
      if (cardHeight(size) + (rows - 1) * layout.step > height) continue;
      best = layout;
    }
  }
  return best;
}

function layoutOf(columns: number, cardWidth: number): HandLayout {
  const step = Math.max(Math.round(OPEN_SHARE * cardHeight(cardWidth)), LEAST_PX);
  return { columns, cardWidth, step };
}
