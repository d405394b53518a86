import type { GamePackage } from "../contract";
import type { GameMove } from "../rules/state";

/** One run of a solo game. Owned by the solo screen. */
export interface SoloSession {
  /**
   * The current state, as the client package draws it. A continuous run returns its live record,
   * which is read in every frame: copy the values that you want to compare later.
   */
  state(): unknown;
  /** Applies an intent of the player; ignores one that isn't possible. */
  dispatch(intent: GameMove): void;
  /** The run as plain JSON data; `createSession` must accept it back. */
  snapshot(): unknown;
  /** Compared for the best score on this device; never below 0. */
  score(): number;
  /** True if the run has reached its goal. */
  completed?(): boolean;
  /** True if the run is over, won or lost. Without this, a run ends when it is completed. */
  runEnded?(): boolean;
  /**
   * True if the player can continue this run later. Without this, a run can be continued until it
   * is completed. A continuous run advances only while this is true; in menus and after the end,
   * the board sleeps.
   */
  canResume?(): boolean;
  /**
   * Only for continuous games: advances the simulation by this many seconds. Must not allocate
   * objects, because garbage collection would delay frames.
   */
  advance?(seconds: number): void;
  /** Releases held controls and drops queued input. Required if there is `advance`. */
  cancelInput?(): void;
}

/** How the best score on the device is determined. */
export interface SoloBest {
  /**
   * `game`: the game keeps and shows its own records. `lower`: the lowest `score` of all completed
   * runs. `higher`, or no `best` at all: the highest `score` ever saved.
   */
  order: "game" | "lower" | "higher";
  /** Text key, with a count, for the unit of a `lower` best. */
  unitKey?: string;
}

/** The default export of each solo module. */
export interface SoloGame {
  gameId: string;
  /** Version of the snapshot's format. Runs saved in another version aren't restored. */
  version: number;
  /** Its texts are registered under the namespace `<gameId>-solo`. */
  client: GamePackage;
  /** Starts a new run, or restores a snapshot. Returns null if the snapshot isn't valid. */
  createSession(snapshot?: unknown): SoloSession | null;
  /**
   * The moves that lead from the menu of a new session into a run. Tests, the benchmark and the
   * workshop page start with them.
   */
  begin?: readonly GameMove[];
  /** Starts a new run that keeps the game's lasting progress. */
  restartSession?(snapshot: unknown): SoloSession | null;
  /** A new run only repeats a task and loses nothing, so it needs no confirmation. */
  freeRestart?: boolean;
  /** A puzzle that is the same for everyone on one day. */
  daily?: {
    /** Text key for the button of the daily puzzle. */
    titleKey: string;
    createSession(date: number, snapshot?: unknown): SoloSession | null;
  };
  best?: SoloBest;
  /** `immersive`: fills the screen and has its own pause. */
  layout?: "immersive";
  /** Position of the pause prompt on the board. */
  pausePrompt?: "end";
}
