/** `step` is the distance between rows, which overlap. */
export interface HandLayout {
  columns: number;
  cardWidth: number;
  gap: number;
  step: number;
}

const MAX_GAP = 2;
/** Minimum size of the visible part of a card, so that it can be tapped. */
const MIN_PX = 44;
/** Maximum card width: in pixels, or as a share of a wide felt. */
const MOST = { px: 92, share: 0.115 };
/** Visible part of a card that the next row covers. */
const OPEN_SHARE = 0.74;

export function cardHeight(cardWidth: number): number {
  return Math.ceil((cardWidth * 158) / 112);
}

/** Finds the largest cards that fit. If none do, uses the smallest ones, and the rows scroll. */
export function handLayout(count: number, width: number, height: number): HandLayout {
  const most = Math.max(1, Math.min(count, Math.floor(width / MIN_PX)));
  const layoutOf = (columns: number, cardWidth: number): HandLayout => ({
    columns,
    cardWidth,
    gap: Math.min(MAX_GAP, (width - columns * cardWidth) / columns),
    step: Math.max(Math.round(OPEN_SHARE * cardHeight(cardWidth)), MIN_PX),
  });
  const largest = Math.max(MOST.px, MOST.share * width);
  let best = layoutOf(most, MIN_PX);
  for (let columns = most; columns > 0; columns--) {
    const rows = Math.ceil(count / columns);
    for (let size = Math.floor(Math.min(largest, width / columns)); size > best.cardWidth; size--) {
      const layout = layoutOf(columns, size);
      if (cardHeight(size) + (rows - 1) * layout.step <= height) best = layout;
    }
  }
  // Distributes the cards evenly over the rows.
  return layoutOf(Math.ceil(count / Math.ceil(count / best.columns)), best.cardWidth);
}
