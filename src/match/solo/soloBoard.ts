import type { BoardSizing, PlayTip, SpokenLine, TablePresentation } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";

/** What the screen says around the board, in the words of the game. */
export interface SoloBoard {
  width: number;
  height: number;
  sizing: BoardSizing;
  /** The score line. */
  detail: string | null;
  text: string | null;
  alert: boolean;
  /** The text tells of a task that was done. */
  isDone: boolean;
  /** The text tells of a new best that the game keeps itself. */
  isRecord: boolean;
  /** What was just played, for whoever cannot see it. */
  moves: readonly SpokenLine[];
  /** What else was said of it. */
  spoken: readonly SpokenLine[];
  tip: PlayTip | null;
}

/** Answers what it was given before when the game says the same as then. */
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

/** Only what is heard, the rest as before. */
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
    // Games that are played alone only count no moves.
    moves: text ? [{ id: (state as Partial<GameState>).moveSeq ?? 0, text }] : [],
    spoken: presentation.spoken ?? [],
  };
}

function isSame(one: object, other: object): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}
