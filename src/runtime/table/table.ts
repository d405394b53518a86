import type {
  GameEvent,
  GameHost,
  IntentAnswer,
  ResyncOutcome,
  ShellConfig,
  SpokenLine,
  StateMeta,
  TableOutcome,
  TablePresence,
  TablePresentation,
  Unsubscribe,
} from "../contract";
import type { Engine } from "../engine/engine";
import type { PhaseDeadline } from "../phaseDeadline";
import type { GameState, PlayerId } from "../rules/state";
import { type OutcomeClass, RESULT_SFX } from "./outcome";
import type { StandaloneTable } from "./standaloneTable";

/** Where a line of feedback shows: over the table's top edge, or over the board. */
export type FeedbackSlot = "toast" | "fx";

/** A drawing that explains a rule. */
export interface RuleExample {
  /** Markup of the game's own drawing. */
  figure: string;
  caption: string;
}

/** Where and when a finger went down; `at` is on the page's own clock. */
export interface Press {
  x: number;
  y: number;
  at: number;
}

type Timer = ReturnType<typeof setTimeout>;

/**
 * What a table knows, and the steps that a game may write. The functions of this folder take it
 * first; games call them as methods of `BaseGameModule`.
 */
export abstract class Table<State extends GameState = GameState> {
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
  rafId: number | null = null;
  clockTimer: Timer | null = null;
  timerFill: SVGCircleElement | null = null;
  urgencyMine = false;
  urgencyArmed = false;

  /** Turns in a row that ran out, by player; null before the first state. */
  missedTurns: NonNullable<StateMeta["missedTurns"]> | null = null;

  // Commands. While one is on its way, taps are locked.
  pending = false;
  /** It has been on its way for so long that the player wants to know. */
  isDelayed = false;
  pendingTimer: Timer | null = null;
  commandSeq = 0;
  awaitedCommand = 0;
  /** The position in which the last command was given. */
  playedFrom: GameState | null = null;
  lastPress: Press | null = null;
  /** The press that sent the last move, and who was on turn. */
  sentBy: { press: Press; turn: PlayerId | null } | null = null;

  // Feedback and layers.
  inputErrors = 0;
  feedbackTimers = new Map<FeedbackSlot, Timer>();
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

  /**
   * Runs this later, unless the table ends before: after so many milliseconds, or when a function such
   * as `afterPaint` calls it. Returns a function that cancels it. Every timer of a table starts here, so
   * that no game stops its own in `onDispose`. Whatever else goes on by itself is given to
   * `unsubscribers` where it starts.
   *
   *     this.later(NEWS_MS, () => this.hideNews());
   *     this.later(afterPaint, () => this.focusGameplay());
   */
  later(when: number | ((run: () => void) => Unsubscribe), run: () => void): Unsubscribe {
    if (!this.host) return () => {};
    const forget = () => {
      this.unsubscribers = this.unsubscribers.filter((other) => other !== stop);
    };
    const start = typeof when === "number" ? timerOf(when) : when;
    const cancel = start(() => {
      forget();
      run();
    });
    const stop = () => {
      forget();
      cancel();
    };
    this.unsubscribers.push(stop);
    return stop;
  }

  // What every game writes; `BoardModule` has written most of it.

  abstract shellConfig(): ShellConfig;
  /** Creates the engine's game inside the board; its canvas must stand there on return. */
  abstract createGame(board: HTMLElement, sfxKeys: string[]): Engine.Game;
  /** Stores the state as `this.state` and draws it. */
  abstract handleState(state: State, meta: StateMeta): void;
  abstract handleEvent(event: GameEvent): void;

  // What a game may write.

  /** Every click that means neither another game nor leaving. */
  abstract handleClick(target: Element): void;
  presentation?(): TablePresentation<State>;

  /** The board still shows what has happened: nothing is told of it yet. */
  isMoving(): boolean {
    return false;
  }

  /** How the game ended, once the table may say so. */
  finishedStandings(state: State): TableOutcome | null {
    return this.presentation?.().outcome(state) ?? null;
  }

  /** Drawings that explain the rules, with their captions. */
  ruleExamples(): readonly RuleExample[] {
    return [];
  }

  onDispose(): void {}
  onSoloPause(_paused: boolean): void {}
  /** The phase's countdown has another second to show; null without a phase. */
  onPhaseClockTick(_remainingMs: number | null, _phase: PhaseDeadline | null): void {}
  /** The elements stand; games add their layers and keyboard targets here. */
  afterLayout(): void {}
  /**
   * A sent move came to nothing, and taps work again: it was refused, or no answer came in time. The
   * player has been told of it.
   */
  onLockExpired(): void {}
  onSettled(_answer: IntentAnswer, _detail?: ResyncOutcome): void {}
  /** Shows anew what depends on more than the position, such as whether taps work. */
  abstract repaint(): void;
  /** Plays a sound of the game, usually through its scene. */
  cueSfx(_key: string, _volume: number): void {}

  onResult(outcome: OutcomeClass): void {
    this.cueSfx(RESULT_SFX[outcome], 0.5);
  }

  onTurnUrgent(): void {
    this.cueSfx("sfx-urgent", 0.35);
  }

  /** Markup of a seat's face at a standalone table: its mark, or its number. */
  renderAvatar(seat: number, _playerId: PlayerId): string {
    return this.standalone?.avatar(seat) ?? "";
  }
}

const timerOf = (ms: number) => (run: () => void) => {
  const timer = setTimeout(run, ms);
  return () => clearTimeout(timer);
};

export function requireHost({ host }: Table, method: string): GameHost {
  if (host) return host;
  throw new Error(`BaseGameModule.${method}() ran with no host: the module is not mounted.`);
}

/** For buzzes and sounds, without which a table goes on. */
export function attempt(action: () => void): void {
  try {
    action();
  } catch {
    // Nothing that a player could miss has failed.
  }
}
