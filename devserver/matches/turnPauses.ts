import type { GameMove, GameState } from "../../src/runtime/rules/state";

/** Everyone looks at a trick before the next one begins. */
const TRICK_MS = 1750;

/** How long a game rests after a move, before the next turn's time begins to run. */
export function pauseAfter(gameId: string, state: GameState, { type }: GameMove): number {
  if (gameId !== "hokm" || type !== "play") return 0;
  const { trick } = state as GameState & { trick?: { plays?: unknown[] } };
  return trick?.plays?.length === 0 ? TRICK_MS : 0;
}
