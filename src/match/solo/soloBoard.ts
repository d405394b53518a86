import type { BoardSizing, PlayTip, SpokenLine, TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";

/** What the game reports to the screen around its board. */
export interface SoloBoard {
  width: number;
  height: number;
  sizing: BoardSizing;
  /** The score line. */
  detail: string | null;
  text: string | null;
  alert: boolean;
  /** `text` reports a completed task. */
  isDone: boolean;
  /** `text` reports a new record, in a game that stores its records itself. */
  isRecord: boolean;
  /** The last move, for screen readers. */
  moves: readonly SpokenLine[];
  /** Further announcements for screen readers. */
  spoken: readonly SpokenLine[];
  tip: PlayTip | null;
}

/** Returns `before` itself if nothing has changed, so that subscribers don't render again. */
export function readSoloBoard(
  before: SoloBoard | null,
  presentation: TablePresentation,
  state: unknown,
  paused: boolean,
): SoloBoard {
  const { width, height, sizing = "fit" } = presentation.board;
  const seat = presentation.seats(state).find(({ playerId }) => playerId === 1);
  const status = presentation.status(state);
  const board: SoloBoard = {
    width,
    height,
    sizing,
    detail: seat?.detail ?? null,
    text: status?.text || null,
    alert: status?.tone === "alert",
    isDone: status?.tone === "done",
    isRecord: status?.tone === "record",
    ...voiceOf(presentation, state),
    tip: presentation.guidance?.(state, paused) ?? null,
  };
  return before && isSame(board, before) ? before : board;
}

/** Updates only the texts for screen readers. */
export function readVoice(
  before: SoloBoard,
  presentation: TablePresentation,
  state: unknown,
): SoloBoard {
  const { moves, spoken } = before;
  const voice = voiceOf(presentation, state);
  return isSame(voice, { moves, spoken }) ? before : { ...before, ...voice };
}

function voiceOf(
  presentation: TablePresentation,
  state: unknown,
): Pick<SoloBoard, "moves" | "spoken"> {
  const text = presentation.lastMove?.(state);
  return {
    // Games that are only played alone have no `moveSeq`.
    moves: text ? [{ id: (state as Partial<GameState>).moveSeq ?? 0, text }] : [],
    spoken: presentation.spoken ?? [],
  };
}

function isSame(one: object, other: object): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}
