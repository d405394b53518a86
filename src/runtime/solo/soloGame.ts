import type { GamePackage } from "../contract";
import type { GameMove } from "../rules/state";

/** The live run of a solo game. The solo screen owns it and never shares it. */
export interface SoloSession {
  /**
   * The current state in the shape that the client package draws. Of a run that moves by itself it is the
   * live record, asked for in every frame: whoever compares keeps what they compare with.
   */
  state(): unknown;
  /** Applies an intent of the player; one that does not fit is ignored. */
  dispatch(intent: GameMove): void;
  /** The run as plain JSON data; `createSession` must accept it back. */
  snapshot(): unknown;
  /** The figure compared for the device best; never below 0. */
  score(): number;
  /** The run reached its goal. */
  completed?(): boolean;
  /** The run is over, won or lost; without it a run ends exactly when it is completed. */
  runEnded?(): boolean;
  /**
   * Coming back later continues this run; without it a run resumes while not completed. One that moves
   * does so only as long: in menus and after the end, time stands still and the board sleeps.
   */
  canResume?(): boolean;
  /**
   * Continuous games only: moves the simulation on by so many seconds. It makes no new objects, which
   * would have to be cleared away between two frames.
   */
  advance?(seconds: number): void;
  /** Drops held controls and queued input; required beside `advance`. */
  cancelInput?(): void;
}

/** How the device best is kept. */
export interface SoloBest {
  /**
   * `game`: the game keeps and shows its own records. `lower`: the fewest of `score` over completed
   * runs. `higher`, or no `best` at all: the highest `score` ever saved.
   */
  order: "game" | "lower" | "higher";
  /** Text key, with a count, of the unit of a `lower` best. */
  unitKey?: string;
}

/** The default export of each solo module. */
export interface SoloGame {
  gameId: string;
  /** Version of the snapshot format; a run saved under another one is not restored. */
  version: number;
  /** Its texts are registered under the namespace `<gameId>-solo`. */
  client: GamePackage;
  /** A new run, or the stored one; null when the snapshot is not acceptable. */
  createSession(snapshot?: unknown): SoloSession | null;
  /**
   * What leads a new session out of its menu and into a run that moves: tests, the benchmark and the
   * workshop page begin so.
   */
  begin?: readonly GameMove[];
  /** A new run that keeps what the game carries over from the old one. */
  restartSession?(snapshot: unknown): SoloSession | null;
  /** A new run only repeats a task, and loses nothing: nobody is asked before it begins. */
  freeRestart?: boolean;
  /** The puzzle that everyone gets on one day. */
  daily?: {
    /** Label of the daily puzzle's button. */
    titleKey: string;
    createSession(date: number, snapshot?: unknown): SoloSession | null;
  };
  best?: SoloBest;
  /** `immersive`: a full-stage game with its own pause. */
  layout?: "immersive";
  /** Where the pause prompt sits on the board. */
  pausePrompt?: "end";
}
