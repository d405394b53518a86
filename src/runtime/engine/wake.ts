/** Wakes a resting board. */
export const WAKE_EVENT = "wake";

/** Brings a board back to full speed, so that changes are drawn in the next frame. */
export function wakeBoard(
  game: { events: { emit(event: string): unknown } | null } | null | undefined,
): void {
  game?.events?.emit(WAKE_EVENT);
}
