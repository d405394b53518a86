/** How a hand lies: so many cards in a row, and so far from one row to the next, which covers it. */
export interface HandLayout {
  columns: number;
  cardWidth: number;
  gap: number;
  step: number;
}

const MOST_GAP = 2;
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
  const most = Math.max(1, Math.min(count, Math.floor(width / LEAST_PX)));
  const layoutOf = (columns: number, cardWidth: number): HandLayout => ({
    columns,
    cardWidth,
    gap: Math.min(MOST_GAP, (width - columns * cardWidth) / columns),
    step: Math.max(Math.round(OPEN_SHARE * cardHeight(cardWidth)), LEAST_PX),
  });
  let best = layoutOf(most, LEAST_PX);
  for (let columns = most; columns > 0; columns--) {
    const rows = Math.ceil(count / columns);
    for (let size = Math.min(MOST_PX, Math.floor(width / columns)); size > best.cardWidth; size--) {
      const layout = layoutOf(columns, size);
      if (cardHeight(size) + (rows - 1) * layout.step <= height) best = layout;
    }
  }
  // Rows of about the same length look better than a full one and a rest.
  return layoutOf(Math.ceil(count / Math.ceil(count / best.columns)), best.cardWidth);
}
