/** What tells a resting board that something is about to move. */
export const WAKE_EVENT = "wake";

/** Brings a board's loop back to full speed. Drawing at the next frame needs nothing else. */
export function wakeBoard(
  game: { events: { emit(event: string): unknown } | null } | null | undefined,
): void {
  game?.events?.emit(WAKE_EVENT);
}
