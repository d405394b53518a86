import type {
  GameHost,
  ShellConfig,
  SpokenLine,
  StateMeta,
  TablePresence,
  Unsubscribe,
} from "../contract";
import type { Engine } from "../engine/engine";
import type { PhaseDeadline } from "../phaseDeadline";
import type { GameState } from "../rules/state";
import type { StandaloneTable } from "./standaloneTable";
import { hasPlayedOn } from "./turns";

/** Where a line of feedback shows: over the table's top edge, or over the board. */
export type FeedbackSlot = "toast" | "fx";

/** The slip at which the play tip may be offered again. */
export const RETRY_AFTER_ERRORS = 2;

/** Where and when a finger went down; `at` is on the page's own clock. */
export interface Press {
  x: number;
  y: number;
  at: number;
  /** What the button says that was pressed. */
  label: string | null | undefined;
}

/** What a table without a phase has painted of it. */
export const NO_PHASE = "none";

/** What a table knows. */
export abstract class TableState<State extends GameState = GameState> {
  host: GameHost | null = null;
  root: HTMLElement | null = null;
  game: Engine.Game | null = null;
  /** The shown state; only the game's `handleState` assigns it. */
  state: State | null = null;
  /** Elements by their `data-el` name. */
  els: Record<string, HTMLElement | undefined> = {};
  cfg!: ShellConfig;
  /** Null within a shell. */
  standalone: StandaloneTable | null = null;
  /** Called when the table ends: subscriptions, listeners, observers, and all that `later` waits for. */
  unsubscribers: Unsubscribe[] = [];

  // Clocks.
  deadline: number | null = null;
  phaseDeadline: PhaseDeadline | null = null;
  turnMs = 30_000;
  clockOffsetMs = 0;
  phaseClockPaint = "";
  /** Cancels the next paint of the countdown. */
  cancelPaint: Unsubscribe = () => {};
  timerFill: SVGCircleElement | null = null;
  urgencyMine = false;
  urgencyArmed = false;

  /** Turns in a row that ran out, by player; null before the first state. */
  missedTurns: NonNullable<StateMeta["missedTurns"]> | null = null;

  // Commands. While one is on its way, taps are locked.
  pending = false;
  /** The answer takes longer than most. */
  protected isLate = false;
  cancelLapseTimer: Unsubscribe = () => {};
  commandSeq = 0;
  awaitedCommand = 0;
  /** The position in which the last command was given. */
  playedFrom: GameState | null = null;
  lastPress: Press | null = null;
  /** The press that sent the last move. */
  sentBy: Press | null = null;
  /** Taps that wait for the answer to the move under way, in their order. */
  keptTaps: (() => void)[] = [];

  // Feedback and layers.
  inputErrors = 0;
  /** Cancels the next step of the line that a slot shows: its end, or its removal. */
  feedbackTimers = new Map<FeedbackSlot, Unsubscribe>();
  feedbackDismissals = new Map<FeedbackSlot, () => void>();
  overlayFocus = new Map<string, HTMLElement>();
  dialogReported = false;
  /** What is told of the latest move beside the move itself. */
  spoken: SpokenLine[] = [];
  spokenCount = 0;

  // The end of the game.
  resultShown = false;
  sawUnfinished = false;
  resultDecided = false;

  presence: TablePresence = { connection: "live", absentSeats: [] };
  contextLost = false;
  canvas: HTMLCanvasElement | null = null;
  viewportHeight = 0;

  /** The player is told that the move is on its way. The live channel may bring it before its answer. */
  get isDelayed(): boolean {
    return this.isLate && !hasPlayedOn(this);
  }

  set isDelayed(isLate: boolean) {
    this.isLate = isLate;
  }
}
