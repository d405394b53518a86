import type { SaveAnswer } from "@/device/checkpoints/checkpointStore";
import type { GameHost, GamePackage, TablePresentation } from "@/runtime/contract";

/** Why there is no board. */
export type BlockedStatus =
  /** Its files did not arrive. */
  | "failed"
  /** The save cannot be read. */
  | "invalid"
  /** The save is from other rules. */
  | "outdated"
  /** The rules failed in the middle of the game. */
  | "broken"
  /** Another tab has the game, or has moved it on. */
  | "conflict"
  | "unsupported";

/** How a table stands as a whole; everything but `ready` shows in place of the board. */
export type TableStatus = "loading" | "ready" | BlockedStatus;

/** What the screen shows of every table; each kind adds its own. */
export interface TableStanding {
  status: TableStatus;
  /** What became of the last save. */
  save: SaveAnswer;
}

/**
 * What tells one kind of table from the others: against bots, for several people who share this device, or
 * for one alone. `Game` is what referees it, `View` all that its screen shows.
 */
export interface TableKind<Game, View extends TableStanding> {
  mode: "bot" | "local" | "solo";
  /** Names this kind in reports of failures. */
  boundary: string;
  /** Names its save, and the lock that keeps it to one tab. */
  slotKey: string;
  /** Where the texts of its board stand. */
  namespace: string;
  firstView: View;
  /** Null where this device cannot referee the game. */
  load: (() => Promise<Game>) | null;
  /** Opens the saved game, or a new one; else says why that cannot be played. */
  open(game: Game, table: TableContext<View>): TablePlay | BlockedStatus;
}

/** What a play may use of the session around it. */
export interface TableContext<View extends TableStanding> {
  /** False once the screen has gone, or the table was stopped. */
  isLive(): boolean;
  view(): View;
  show(change: Partial<View>): void;
  /** What the game says around its board; null while none stands. */
  presentation(): TablePresentation | null;
  /** Tells what became of a save. When another tab has changed it, the table stops. */
  saved(answer: SaveAnswer): void;
  /** The status takes the place of the board. */
  stop(status: BlockedStatus): void;
  /** The same, for a fault that nobody expected. */
  fail(error: unknown): void;
}

/** What each kind of play gives its board. */
type PlayHost = Pick<GameHost, "match" | "sendIntent" | "onState" | "onEvent" | "onBoardFailure"> &
  Partial<GameHost>;

/** The game at one table, from its opening until the screen leaves. */
export interface TablePlay {
  loadBoard(): Promise<{ default: GamePackage }>;
  /** Asked for anew by each board: another language builds another one. */
  host(): PlayHost;
  /** The first board stands. */
  begin(): void;
  /** The game says something new around its board, or another board stands. */
  look(): void;
  /** The board goes, and another one comes soon. */
  onRebuild?(): void;
  /** The page was hidden, or shown again; the board may not stand yet. */
  pause(): void;
  resume(): void;
  /** Whether this change in the browser's storage means that the save is no longer this game's. */
  changedInAnotherTab(storageKey: string): boolean;
  /** A status has taken the place of the board: nothing more is played or saved. */
  stop(): void;
  /** The screen goes: saves what has not been saved yet, and stops. */
  leave(): void;
}
