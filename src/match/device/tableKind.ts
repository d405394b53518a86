import type { SaveAnswer } from "@/device/checkpoints/checkpointStore";
import type { GameHost, GamePackage, TablePresentation } from "@/runtime/contract";

/** Why there is no board. */
export type BlockedStatus =
  /** The game's files couldn't be loaded. */
  | "failed"
  /** The save can't be read. */
  | "invalid"
  /** The save was made with another version of the rules. */
  | "outdated"
  /** The rules threw an error during the game. */
  | "broken"
  /** Another tab has the game open, or has changed its save. */
  | "conflict"
  | "unsupported";

/** Every status except `ready` is shown instead of the board. */
export type TableStatus = "loading" | "ready" | BlockedStatus;

/** The part of the view that all tables have. */
export interface TableViewBase {
  status: TableStatus;
  save: SaveAnswer;
}

/**
 * The differences between the kinds of tables: against bots, shared by several people, or
 * single-player. `Game` applies the rules; `View` is what the screen shows.
 */
export interface TableKind<Game, View extends TableViewBase> {
  mode: "bot" | "local" | "solo";
  /** Identifies this kind in crash reports. */
  boundary: string;
  /** Storage key of the save, and name of the lock that keeps it to one tab. */
  slotKey: string;
  /** Namespace of the board's texts. */
  namespace: string;
  firstView: View;
  /** Null if the game can't be played on this device. */
  load: (() => Promise<Game>) | null;
  /** Opens the saved game or a new one, or returns the reason why the save can't be played. */
  open(game: Game, table: TableContext<View>): TablePlay | BlockedStatus;
}

/** What a `TablePlay` can use of its session. */
export interface TableContext<View extends TableViewBase> {
  /** False once the screen has unmounted or the table was stopped. */
  isLive(): boolean;
  view(): View;
  show(change: Partial<View>): void;
  /** What the game shows around its board; null without a board. */
  presentation(): TablePresentation | null;
  /** Reports the result of a save. Stops the table if another tab has changed the save. */
  saved(answer: SaveAnswer): void;
  /** Stops the game and shows the status instead of the board. */
  stop(status: BlockedStatus): void;
  /** Stops with `failed`, and reports the error. */
  fail(error: unknown): void;
}

/** The part of the board's host that depends on the kind of table. */
type PlayHost = Pick<GameHost, "match" | "sendIntent" | "onState" | "onEvent" | "onBoardFailure"> &
  Partial<GameHost>;

/** Runs the game at one table, until the screen unmounts. */
export interface TablePlay {
  loadBoard(): Promise<{ default: GamePackage }>;
  /** Called again for each new board, such as after a language change. */
  host(): PlayHost;
  /** The first board is ready. */
  begin(): void;
  /** The board's texts have changed, or a new board has replaced it. */
  onBoardChange(): void;
  /** The board is about to be replaced by a new one. */
  onRebuild?(): void;
  /**
   * `pause` and `resume` follow the visibility of the page. They may be called before the board is
   * ready.
   */
  pause(): void;
  resume(): void;
  /** Whether a change of this storage key means that another tab has changed the save. */
  changedInAnotherTab(storageKey: string): boolean;
  /** A status has replaced the board: stop playing and saving. */
  stop(): void;
  /** The screen unmounts: save what isn't saved yet, and stop. */
  leave(): void;
}
