import type { FeedbackIcon } from "./feedbackIcons";
import type { PhaseDeadline } from "./phaseDeadline";
import type { GameMove, PlayerId } from "./rules/state";

/*
 * The interface between a game and the screen around it. A table module uses nothing else: it never
 * accesses the server, the router or storage, and never applies the rules itself.
 */

export type TableLocale = "fa" | "en";
export type TextOptions = Record<string, unknown>;

/** Texts of one language. The dots of a text key separate the levels of this tree. */
export interface TextTree {
  [key: string]: string | TextTree;
}

/** The default export of a game's client module. */
export interface GamePackage {
  gameId: string;
  /** Returns a new module. Called once per mount. */
  createModule(): TableModule;
  /** The texts of the game's own namespace. A function loads them when the language is used. */
  translations: Record<TableLocale, TextTree | (() => Promise<TextTree>)>;
}

/** A module is mounted once and unmounted once. */
export interface TableModule {
  /** Resolves when the table is complete and has subscribed to the host. */
  mount(host: GameHost): Promise<void>;
  unmount(): void;
  /** What the shell shows around the board. Read again after `refreshPresentation`. */
  presentation?(): TablePresentation;
  supportsAction(action: string): boolean;
  runAction(action: string): void;
  /** Returns the focus to the board. */
  focusGameplay(): void;
}

export interface HostPlayer {
  /** The id that states use for this player. */
  id: PlayerId;
  name: string;
  avatarUrl?: string | null;
  /** 0-based. */
  seat: number;
}

export interface HostMatch {
  readonly id: string;
  readonly gameId: string;
  readonly spectating?: boolean;
  readonly players: readonly HostPlayer[];
  /** Null for a spectator, and on a shared device, which plays all seats. */
  readonly myPlayerId: PlayerId | null;
  /** True once this player has left or forfeited. */
  readonly withdrawn?: boolean;
}

/** `uncertain`: no answer arrived, so the module must read the table again. */
export type IntentAnswer = "accepted" | "refused" | "uncertain";

/** Whether reading the table again has brought a newer state. */
export type ResyncOutcome = "newer" | "unchanged" | "failed";

export type HapticKind = "light" | "medium" | "success";
export type Unsubscribe = () => void;

export interface StateMeta {
  /** The referee's sequence number of the state. */
  seq: number;
  /** End of the acting seat's turn, on the referee's clock. */
  deadline: number | null;
  phaseDeadline?: PhaseDeadline | null;
  /** 0 leaves the turn length unchanged. */
  turnSeconds: number;
  /** The referee's clock minus `systemClock`. If absent, the offset stays unchanged. */
  clockOffsetMs?: number;
  /**
   * Time until the referee receives a request, measured together with `clockOffsetMs`: their sum is
   * exact even if both are wrong. Absent if the referee is this device.
   */
  sendMs?: number;
  /** How many turns in a row each player has missed. If absent, the counts stay unchanged. */
  missedTurns?: Readonly<Record<PlayerId, number>>;
  /** The command whose answer contained this state. */
  answers?: number;
}

export type GameEvent =
  | { type: "illegal_move"; payload: { key: string } }
  | { type: "match.ended"; payload: MatchEndedPayload };

export interface MatchEndedPayload {
  rankings: PlayerId[];
  /** Null for a draw. */
  winnerId: PlayerId | null;
  reason?: string;
  tiers?: number[];
  /** Players who left the table. */
  left?: PlayerId[];
}

export interface TablePresence {
  connection: "live" | "degraded";
  /** Requests fail too, not only the live channel, so no move gets through. */
  isCut?: boolean;
  absentSeats: readonly number[];
}

export interface SoundSetting {
  enabled: boolean;
  /** From 0 to 1. */
  volume: number;
}

/** Pausing and saving of a solo run. */
export interface SoloLifecycle {
  paused(): boolean;
  pause(): void;
  resume(): void;
  /** Saves the run now. */
  checkpoint(): void;
  /** Called at once with the current flag, then on every change. */
  onPause(listener: (paused: boolean) => void): Unsubscribe;
}

/** The clock of a continuous run, which advances in fixed steps. */
export interface SoloSimulation extends SoloLifecycle {
  /** Advances the run by the elapsed time and returns its state. */
  advance(elapsedMs: number): unknown;
  /** Seconds since the last step. Moving objects are drawn this much further along. */
  ahead(): number;
  /**
   * True while a run is being played. In menus, during a pause and after the end, time changes
   * nothing.
   */
  isRunning(): boolean;
  /**
   * Tells the run which controls are held. Nothing is drawn or saved for it. Returns false during a
   * pause.
   */
  control(intent: GameMove): boolean;
}

/** Everything that a mounted table may use. The members can change, so read them each time. */
export interface GameHost {
  readonly container: HTMLElement;
  readonly mode?: "solo";
  readonly match: HostMatch;
  readonly locale: TableLocale;
  readonly dir: "rtl" | "ltr";
  /** `platform`: the shell around the table shows seats, status, navigation and results. */
  readonly chrome?: "platform" | (string & {});
  /** URL of a picture that replaces a feedback pictogram. */
  feedbackArtwork?(icon: FeedbackIcon): string | null | undefined;
  /** The part of the screen that notices may cover, so that they don't hide the board. */
  noticeRoom?(): Element | null;
  /** Stores a timing that the game calibrates, so that it survives a reload during the match. */
  readonly releaseTiming?: { read(): number | null; remember(ms: number): void };
  /** The current time, if the referee is this device (epoch ms). */
  now?(): number;
  /** Returns a text of the table's own namespace. */
  t(key: string, options?: TextOptions): string;
  /**
   * Resolves after the state that answers `commandSeq` has been delivered. `ageMs` is how long ago
   * the player acted: a referee on this device counts from that moment, a server from the arrival
   * of the request.
   */
  sendIntent(intent: GameMove, commandSeq: number, ageMs?: number): Promise<IntentAnswer>;
  refreshPresentation(): void;
  resync?(): Promise<ResyncOutcome>;
  haptic(kind: HapticKind): void;
  onState(callback: (state: unknown, meta: StateMeta) => void): Unsubscribe;
  onEvent(callback: (event: GameEvent) => void): Unsubscribe;
  onPresence?(callback: (presence: TablePresence) => void): Unsubscribe;
  onSound?(callback: (sound: SoundSetting) => void): Unsubscribe;
  /** The first drawing has failed, during or after `mount`, so there is no board to play on. */
  onBoardFailure?(error: unknown): void;
  onExit(): void;
  onRematch?(): void;
  /** Called when the first of the table's own dialogs opens, and when the last one has closed. */
  dialogChanged?(open: boolean): void;
  readonly soloLifecycle?: SoloLifecycle;
  readonly simulation?: SoloSimulation;
  /** Starts the table's music loop; null stops it. */
  setMusic?(music: string | null): void;
  readonly controlSide?: ControlSide;
}

/** The player's preferred side for the on-screen controls. */
export interface ControlSide {
  get(): "left" | "right" | null;
  set(side: "left" | "right"): void;
}

export type BoardSizing = "fit" | "viewport";
export type NavAction = "resign" | "rules" | "moves" | "exit";

/** Read once per mount. */
export interface ShellConfig {
  /** In game units. The board keeps this ratio. */
  boardWidth: number;
  boardHeight: number;
  /** Text key of the canvas's accessible name. */
  boardLabelKey?: string;
  /** Folder of the game's own files. Defaults to `/game-assets/<game id>/`. */
  assetBase?: string;
  /** Maps sound keys to files in `assetBase`. Usually created by `soundFiles`. */
  sfxFiles: Readonly<Record<string, string>>;
  /** One colour per seat; `seatDark` has their darker shades. */
  seatColors: readonly string[];
  seatDark: readonly string[];
  /** Markup of the HUD under the board. Without it there is no dock. */
  dockHtml?: string;
  /** The game's own CSS. Docks and full-screen boards also have shared style sheets to import. */
  extraCss?: string;
  /** Another prefix to remove from error keys before their lookup, besides the game's id. */
  errorKeyPrefix?: string;
  /** The remaining time at which a turn becomes urgent. */
  urgentMs?: number;
  /** How long error and info toasts are visible. */
  toastMs?: number;
  boardClass?: string;
  /** `rules` also makes the shell offer the rules. */
  navActions?: readonly NavAction[];
  /** Adds a second row of seat cards under the board of a standalone table for four. */
  hasBottomRow?: boolean;
  /** `viewport`: the board fills the available space, and its height in units follows. */
  boardSizing?: BoardSizing;
}

/** The parts of a presentation that depend only on the `ShellConfig`. */
export interface PresentationBase {
  seatColors: readonly string[];
  seatDark: readonly string[];
  board: { width: number; height: number; sizing?: BoardSizing };
}

/** What the shell shows around the board. `State` is the game's own state. */
export interface TablePresentation<State = unknown> extends PresentationBase {
  /**
   * True while a move is being sent or animated. Meanwhile the shell keeps its texts unchanged;
   * `refreshPresentation` is called at the end.
   */
  isBusy?(): boolean;
  /** The `moveSeq` of the last state that the board has completely shown. */
  shown?(): number | undefined;
  /**
   * True if the answer to the player's move takes so long that the screen says so instead of the
   * status.
   */
  isDelayed?(): boolean;
  /** True while one of the table's own dialogs is open. It must stay usable after the end. */
  hasDialog?(): boolean;
  /** The text to show in place of the status while `isBusy` is true for longer than a moment. */
  meanwhile?(): string | null;
  seats(state: State): SeatPresentation[];
  /** The seats that must act now; none after the end. */
  activeSeats(state: State): number[];
  status(state: State): TableStatus | null;
  /** Describes the latest move for players who can't see the board. */
  lastMove?(state: State): string | null;
  /** Other announcements about the latest move. Each is read out once. */
  spoken?: readonly SpokenLine[];
  /** Null while the game runs. */
  outcome(state: State): TableOutcome | null;
  /** Only the solo screen passes `paused`. */
  guidance?(state: State, paused?: boolean): PlayTip | null;
  /**
   * How long the final board stays visible before the result covers it, in milliseconds. The shell
   * limits this to a sensible range.
   */
  finaleMs?(state: State): number | null | undefined;
  /** The decisive moment, which the result offers as a replay. */
  resultReplay?(state: State): ResultReplay | null;
  /** Highlights the cells that an entry of the match timeline refers to. */
  highlight?(cells: readonly unknown[]): void;
  /** Play goes clockwise for `around`. */
  seating?: "corners" | "around" | "anticlockwise" | "teams";
}

export interface SpokenLine {
  /** Distinguishes a repeated text from the previous one. */
  id: number;
  text: string;
}

export interface TableStatus {
  text: string;
  /**
   * `waits`: only says that others are playing, which a shell may say itself. `record` (a new best)
   * and `done` (a completed task) are for solo games.
   */
  tone: "active" | "idle" | "alert" | "waits" | "record" | (string & {});
  /** True if the text describes the latest move. `lastMove` then tells screen reader users. */
  isMove?: boolean;
}

export interface SeatPresentation {
  seat: number;
  playerId: PlayerId;
  detail?: string;
  mark?: SeatMark;
  metric?: SeatMetric;
  pieces?: { label?: string; items: SeatPiece[] };
  team?: { id: string; label: string };
  role?: string;
}

export type SeatMark =
  | { kind: "label"; text: string }
  | { kind: "disc"; color?: string }
  | { kind: "vector"; viewBox: string; paths: readonly string[]; color?: string };

export interface SeatMetric {
  value: number;
  label: string;
  target?: number;
  /** The label to show after value and target together: "1/3 wins". */
  targetLabel?: string;
}

export interface SeatPiece {
  color: string;
  text: string;
  banded?: boolean;
  done?: boolean;
}

export interface TableOutcome {
  /** Player ids, best first. */
  ranking: PlayerId[];
  draw?: boolean;
  /** Sizes of successive groups that share a place. */
  tiers?: number[];
  subtitle?: string;
}

export interface ResultReplay {
  label: string;
  /** Returns true if the replay has started. `done` is called at its end. */
  play(done: () => void): boolean;
}

export interface PlayTip {
  id: string;
  /** True if the tip is offered again because of repeated mistakes. */
  retry: boolean;
  short: string;
  detail: string;
}
