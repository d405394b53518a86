/** In board units: the target number at the top, and four cards in two rows below it. */
export const ARENA = { width: 520, height: 394 };
export const PLATE = { x: 260, y: 66, width: 130, height: 82 };

const SLOT = { x: 72, y: 128, across: 198, down: 122 };
export const CARD = { width: 178, height: 106 };

/** Cards keep their places in right-to-left languages, too. */
export function slotRect(id: number) {
  const x = SLOT.x + (id % 2) * SLOT.across;
  return { x, y: SLOT.y + Math.floor(id / 2) * SLOT.down, ...CARD };
}

export function slotCentre(id: number) {
  const { x, y, width, height } = slotRect(id);
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * Returns the card for a tap. The whole board is divided among the cards, because they are small on
 * phones.
 */
export function slotAt({ x, y }: { x: number; y: number }): number | null {
  const isOnBoard = x >= 0 && x <= ARENA.width && y <= ARENA.height;
  if (!isOnBoard || y < PLATE.y + PLATE.height / 2) return null;
  const lower = slotRect(2).y - (SLOT.down - CARD.height) / 2;
  return (y < lower ? 0 : 2) + (x < ARENA.width / 2 ? 0 : 1);
}
