import { useLayoutEffect, useRef } from "react";
import type { SpokenLine, TablePresentation } from "@/runtime/contract";
import { type GameState, RESIGN_INTENT } from "@/runtime/rules/state";

/** More than that never arrive during one animation. */
const MAX_MOVES = 8;

interface Moves {
  /** The inputs from which `lines` was computed. */
  source: readonly [matchId: string, state: GameState | null, adapter: TablePresentation | null];
  lines: readonly SpokenLine[];
}

/**
 * The latest moves as text, with their numbers. They are recorded as they arrive: if the next move
 * is already there, the board is idle too briefly to read the text later.
 */
export function useMoves(
  matchId: string,
  state: GameState | null,
  adapter: TablePresentation | null,
): readonly SpokenLine[] {
  const source = [matchId, state, adapter] as const;
  const noted = useRef<Moves>(null);
  const before = noted.current;
  const isRead = before?.source.every((part, index) => part === source[index]);
  const now = before && isRead ? before : { source, lines: withLatest(before, source) };
  useLayoutEffect(() => {
    noted.current = now;
  });
  return now.lines;
}

function withLatest(before: Moves | null, source: Moves["source"]): readonly SpokenLine[] {
  const [matchId, state, adapter] = source;
  // Each new game on this device begins without a state, but with the `matchId` of the last one.
  if (!state) return [];
  const lines = before?.source[0] === matchId ? before.lines : [];
  const text = adapter?.lastMove?.(state);
  const last = lines.at(-1);
  // In some games, a resignation raises `moveSeq` although it leaves the last move unchanged.
  const isNew = last?.id !== state.moveSeq && state.endReason !== RESIGN_INTENT;
  if (!text || (last?.text === text && !isNew)) return lines;
  return [...lines.slice(1 - MAX_MOVES), { id: state.moveSeq, text }];
}
