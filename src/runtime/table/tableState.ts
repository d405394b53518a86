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

/** `toast` is at the top edge of the table, `fx` over the board. */
export type FeedbackSlot = "toast" | "fx";

/** Number of mistakes after which the play tip may be shown again. */
export const RETRY_AFTER_ERRORS = 2;

/** The place and time of a press. `at` is the event's `timeStamp`. */
export interface Press {
  x: number;
  y: number;
  at: number;
  /** The buttons that the table showed at that time, without one that the player can't have read. */
  shown: ReadonlySet<string>;
  /** The pressed button of the table. */
  button: string | null;
  /**
   * The buttons that the player can have meant. For a double tap, those of its first half, or none
   * if the button of its first half has gone.
   */
  seen: ReadonlySet<string>;
}

/** What the table showed until it was redrawn. */
export interface Redraw {
  at: number;
  /** One of the table's own layers was open. */
  hasLayer: boolean;
  /** What the visible buttons did, by their parent element. */
  rows: Map<Element | null, Set<string>>;
}

/** The value of `phaseClockPaint` for a table without a phase. */
export const NO_PHASE = "none";

export abstract class TableState<State extends GameState = GameState> {
  host: GameHost | null = null;
  root: HTMLElement | null = null;
  game: Engine.Game | null = null;
  /** The current state. Only the game's `handleState` sets it. */
  state: State | null = null;
  /** Elements by their `data-el` name. */
  els: Record<string, HTMLElement | undefined> = {};
  cfg!: ShellConfig;
  /** Null in a shell. */
  standalone: StandaloneTable | null = null;
  /**
   * Called when the table ends: subscriptions, listeners, observers, and everything that `later`
   * waits for.
   */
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

  /** How many turns in a row each player has missed; null before the first state. */
  missedTurns: NonNullable<StateMeta["missedTurns"]> | null = null;

  // Commands. Taps are locked while one is being sent.
  pending = false;
  /** The answer takes longer than usual. */
  isLate = false;
  cancelLapseTimer: Unsubscribe = () => {};
  commandSeq = 0;
  awaitedCommand = 0;
  /** The state in which the last command was sent. */
  playedFrom: GameState | null = null;
  /** Null after input without a press, for example from the keyboard. */
  lastPress: Press | null = null;
  /** The press that led to the last command, or a later one outside the table. */
  sentBy: Press | null = null;
  /** The time of the last command, on the clock of `Press.at`. */
  sentAt: number | null = null;
  /** The latest redraws, without prompt answers to the player's own moves. */
  redraws: Redraw[] = [];
  /** The last command has lapsed, and the table stays locked until it has been read again. */
  isReading = false;
  /** Taps that wait for the answer to the current command, in order. */
  keptTaps: (() => void)[] = [];

  // Feedback and layers.
  inputErrors = 0;
  /** Cancels the next step of each slot's notice: closing it, or removing it. */
  feedbackTimers = new Map<FeedbackSlot, Unsubscribe>();
  feedbackDismissals = new Map<FeedbackSlot, () => void>();
  overlayFocus = new Map<string, HTMLElement>();
  dialogReported = false;
  /** Announcements about the latest move, besides the move itself. */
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
}
