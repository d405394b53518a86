import type { FeedbackIcon } from "./feedbackIcons";
import type { PhaseDeadline } from "./phaseDeadline";
import type { GameMove, PlayerId } from "./rules/state";

/*
 * What a game and the screen around it know of each other. Nothing else passes: a table
 * module never talks to the server, the rules, storage or the router.
 */

export type TableLocale = "fa" | "en";
export type TextOptions = Record<string, unknown>;

/** Texts of one language, nested as deeply as the keys have dots. */
export interface TextTree {
  [key: string]: string | TextTree;
}

/** The default export of a game's client module. */
export interface GamePackage {
  gameId: string;
  /** A new, unmounted module; called once per mount. */
  createModule(): TableModule;
  /** Under the game's own namespace; those that few players need may come when they are spoken. */
  translations: Record<TableLocale, TextTree | (() => Promise<TextTree>)>;
}

/** What the screens call on a table module. It is mounted once and unmounted once. */
export interface TableModule {
  /** The table is complete and subscribed when this resolves. */
  mount(host: GameHost): Promise<void>;
  unmount(): void;
  /** What the shell draws around the board; read again after `refreshPresentation`. */
  presentation?(): TablePresentation;
  supportsAction(action: string): boolean;
  runAction(action: string): void;
  /** Gives the focus back to the board. */
  focusGameplay(): void;
}

export interface HostPlayer {
  /** The player id used in states. */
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
  /** Null for a spectator, and on a shared device where every seat is played here. */
  readonly myPlayerId: PlayerId | null;
  /** True once this player left or forfeited. */
  readonly withdrawn?: boolean;
}

/** `uncertain`: no answer came, and the module must read the table again. */
export type IntentAnswer = "accepted" | "refused" | "uncertain";

/** Whether a re-read brought a newer state. */
export type ResyncOutcome = "newer" | "unchanged" | "failed";

export type HapticKind = "light" | "medium" | "success";
export type Unsubscribe = () => void;

export interface StateMeta {
  /** The referee's sequence number of the state. */
  seq: number;
  /** End of the acting seat's turn, on the referee's clock. */
  deadline: number | null;
  phaseDeadline?: PhaseDeadline | null;
  /** 0 leaves the turn length as it was. */
  turnSeconds: number;
  /** Referee clock minus `systemClock`; absent leaves the offset as it was. */
  clockOffsetMs?: number;
  /** How long the referee's answers take, there and back; absent where nothing travels. */
  answerMs?: number;
  /** How many turns in a row each player has let run out; absent leaves the counts as they were. */
  missedTurns?: Readonly<Record<PlayerId, number>>;
  /** The command whose answer carried this state. */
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
  /** Those who left the table. */
  left?: PlayerId[];
}

export interface TablePresence {
  connection: "live" | "degraded";
  /** Not only the live channel: requests go unanswered too, and with them every move. */
  isCut?: boolean;
  absentSeats: readonly number[];
}

export interface SoundSetting {
  enabled: boolean;
  /** From 0 to 1. */
  volume: number;
}

/** Pause, resume and checkpoint of a run played alone. */
export interface SoloLifecycle {
  paused(): boolean;
  pause(): void;
  resume(): void;
  /** Saves the run now. */
  checkpoint(): void;
  /** Called at once with the current flag, then on every change. */
  onPause(listener: (paused: boolean) => void): Unsubscribe;
}

/** The fixed-step clock of a run that moves by itself. */
export interface SoloSimulation extends SoloLifecycle {
  /** Answers the state after the steps that the elapsed milliseconds allow. */
  advance(elapsedMs: number): unknown;
  /** Seconds since the last of these steps: what moves is drawn so much further on. */
  ahead(): number;
  /** A run is under way. In menus and after its end, time changes nothing. */
  moves(): boolean;
  /** Tells the run what is held now; nothing is drawn or saved for it. False in a pause. */
  control(intent: GameMove): boolean;
}

/** Everything a mounted table may use. Members are read each time, never copied. */
export interface GameHost {
  readonly container: HTMLElement;
  readonly mode?: "solo";
  readonly match: HostMatch;
  readonly locale: TableLocale;
  readonly dir: "rtl" | "ltr";
  /** `platform`: the shell around the module draws seats, status, navigation and results. */
  readonly chrome?: "platform" | (string & {});
  /** A picture drawn over a feedback pictogram. */
  feedbackArtwork?(icon: FeedbackIcon): string | null | undefined;
  /** What of the screen may be covered by notices, so that they leave the board free. */
  noticeRoom?(): Element | null;
  /** A timing that a game calibrates and keeps across reloads of the same match. */
  readonly releaseTiming?: { read(): number | null; remember(ms: number): void };
  /** The time at a table whose referee is this device (epoch ms). */
  now?(): number;
  /** A text of the table's own namespace. */
  t(key: string, options?: TextOptions): string;
  /**
   * The state that answers `commandSeq` is delivered before this resolves. `ageMs` is how long ago
   * the player acted: a referee on this device counts from that moment, a server from its own.
   */
  sendIntent(intent: GameMove, commandSeq: number, ageMs?: number): Promise<IntentAnswer>;
  refreshPresentation(): void;
  resync?(): Promise<ResyncOutcome>;
  haptic(kind: HapticKind): void;
  onState(callback: (state: unknown, meta: StateMeta) => void): Unsubscribe;
  onEvent(callback: (event: GameEvent) => void): Unsubscribe;
  onPresence?(callback: (presence: TablePresence) => void): Unsubscribe;
  onSound?(callback: (sound: SoundSetting) => void): Unsubscribe;
  /** The first drawing failed, now or after `mount`: there is no board to play on. */
  onBoardFailure?(error: unknown): void;
  onExit(): void;
  onRematch?(): void;
  /** The module's own layers became open, or are all closed. */
  dialogChanged?(open: boolean): void;
  readonly soloLifecycle?: SoloLifecycle;
  readonly simulation?: SoloSimulation;
  /** Starts the table's music loop, or stops it with null. */
  setMusic?(music: string | null): void;
  readonly controlSide?: ControlSide;
}

/** The side on which the player wants the on-screen controls. */
export interface ControlSide {
  get(): "left" | "right" | null;
  set(side: "left" | "right"): void;
}

export type BoardSizing = "fit" | "viewport";
export type NavAction = "resign" | "rules" | "moves" | "exit";

/** How a game's table is built; read once per mount. */
export interface ShellConfig {
  /** In game units; the board's box keeps this ratio. */
  boardWidth: number;
  boardHeight: number;
  /** Text key of the canvas's accessible name. */
  boardLabelKey?: string;
  /** Where the game's own files are, if not in `/game-assets/<game id>/`. */
  assetBase?: string;
  /** Sound key to file name under `assetBase`; `soundFiles` writes the usual ones. */
  sfxFiles: Readonly<Record<string, string>>;
  /** Colour per seat, and its dark shade. */
  seatColors: readonly string[];
  seatDark: readonly string[];
  /** Markup of the HUD under the board; without it there is no dock. */
  dockHtml?: string;
  /** The game's own look. Docks, and boards that fill their stage, have style sheets to import. */
  extraCss?: string;
  /** Removed from the front of error keys before they are looked up, as the game's id always is. */
  errorKeyPrefix?: string;
  /** Time left at which the turn counts as urgent. */
  urgentMs?: number;
  /** How long error and info toasts stay. */
  toastMs?: number;
  boardClass?: string;
  /** `rules` here is also what offers the rules sheet to the shell. */
  navActions?: readonly NavAction[];
  /** A standalone table for four: a second row of seat cards under the board. */
  hasBottomRow?: boolean;
  /** `viewport`: the board fills its box, and its height in units follows. */
  boardSizing?: BoardSizing;
}

/** The parts of a presentation that follow from the `ShellConfig` alone. */
export interface PresentationBase {
  seatColors: readonly string[];
  seatDark: readonly string[];
  board: { width: number; height: number; sizing?: BoardSizing };
}

/** What the shell draws around the board. `State` is the game's own state record. */
export interface TablePresentation<State = unknown> extends PresentationBase {
  /**
   * A move is on its way, or the board still shows it. Until it rests, everything that is said
   * around it stays as it was; then `refreshPresentation` is called.
   */
  isBusy?(): boolean;
  /** The last action that the board has shown to its end. */
  shown?(): number | undefined;
  /** The player's move has been on its way for so long that the screen says so, in place of the status. */
  isDelayed?(): boolean;
  /** Where that takes longer than a moment: the one line that is true meanwhile. */
  meanwhile?(): TableStatus | null;
  seats(state: State): SeatPresentation[];
  /** The seats that act now; none at a finished table. */
  activeSeats(state: State): number[];
  status(state: State): TableStatus | null;
  /** The latest move in words, for whoever cannot see it on the board. */
  lastMove?(state: State): string | null;
  /** What else there is to be told of it, each line once. */
  spoken?: readonly SpokenLine[];
  /** Null while the game runs. */
  outcome(state: State): TableOutcome | null;
  /** `paused` is told by the solo screen only. */
  guidance?(state: State, paused?: boolean): PlayTip | null;
  /** How long the final board, at rest, is looked at before the result covers it, where it says much. */
  finaleMs?(state: State): number | null | undefined;
  /** The decisive moment, which the result offers to show again. */
  resultReplay?(state: State): ResultReplay | null;
  /** Shows on the board what an entry of the match's timeline speaks of. */
  highlight?(cells: readonly unknown[]): void;
  /** `around` the table the play runs clockwise. */
  seating?: "corners" | "around" | "anticlockwise" | "teams";
}

export interface SpokenLine {
  /** The same words may be news again. */
  id: number;
  text: string;
}

export interface TableStatus {
  text: string;
  /** `waits` says only that others are at it, which a shell says itself; `record` a new best and `done` a task, alone. */
  tone: "active" | "idle" | "alert" | "waits" | "record" | (string & {});
  /** It shows what the latest move was, which `lastMove` tells whoever cannot see it. */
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
  /** The label beside value and target, where it goes with the target: "1/3 wins". */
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
  /** Answers whether the replay started; `done` is called at its end. */
  play(done: () => void): boolean;
}

export interface PlayTip {
  id: string;
  /** Offered again because the player erred twice in a row. */
  retry: boolean;
  short: string;
  detail: string;
}
