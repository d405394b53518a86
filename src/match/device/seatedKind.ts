import type { Clock } from "@/core/clock";
import type { Loader } from "@/core/defer/lazyLoad";
import type { BotPlayed } from "@/device/botSeats";
import type { DeviceProfile } from "@/device/profiles";
import type { BotEntry } from "@/runtime/bots/entry";
import type { IntentAnswer, StateMeta } from "@/runtime/contract";
import type { RandomState } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameMove, GameResult, GameState, PlayerId } from "@/runtime/rules/state";
import type { SavedPosition } from "../setup/savedPosition";
import type { SeatedView } from "./seatedView";
import type { TableContext } from "./tableKind";

/** What tells a table against bots from one that people share. `Game` is what is saved. */
export interface SeatedKind<Game> {
  mode: "bot" | "local";
  /** Names this kind in reports of failures. */
  boundary: string;
  slotKey: string;
  /** Whether games of these rules can be played here; absent for all. */
  canReferee?(engine: GameRules): boolean;
  create(engine: GameRules, stream: RandomState, now: Clock["now"]): Game;
  /** Null when the save is not one of these rules. */
  restore(engine: GameRules, saved: unknown, now: Clock["now"]): Game | null;
  snapshot(game: Game): SavedPosition;
  isFinished(game: Game): boolean;
  startPlay(game: Game, context: SeatedContext): SeatedPlay;
}

/** What the play may use of the table around it. */
export interface SeatedContext
  extends Pick<TableContext<SeatedView>, "isLive" | "view" | "show" | "presentation"> {
  readonly profile: DeviceProfile;
  readonly clock: Clock;
  readonly loadBot: Loader<BotEntry> | undefined;
  /**
   * Saves the game once its last move can be seen, or before that when the page is left. When another tab
   * has changed it, the table stops.
   */
  save(): void;
  /** Runs a step of the rules. A fault stops the table as broken and answers null. */
  guard<T>(step: () => T): T | null;
  /** Gives the board a state. */
  push(state: GameState, meta: Partial<StateMeta> & Pick<StateMeta, "seq">): void;
  /** Tells the board of an end that its state doesn't show: somebody plays no more. */
  end(result: GameResult): void;
  /** Tells the board why a move was refused. */
  refuse(errorKey: string): void;
  /** A bot has made a move of its own choice. */
  botPlayed(played: BotPlayed): void;
}

/** The play at one table, whoever sits there. */
export interface SeatedPlay {
  matchId: string;
  /** Null where everyone plays on this device. */
  myPlayerId: PlayerId | null;
  /** The board asks for its first state. */
  open(): void;
  /** The board stands. */
  begin(): void;
  /** The game says something new around its board. */
  look?(): void;
  /** The state that answers the intent reaches the board before whoever awaits this goes on. */
  sendIntent(intent: GameMove, commandSeq: number, ageMs?: number): IntentAnswer;
  /** The page was hidden, or shown again. */
  pause(): void;
  resume(): void;
  /** Nothing more is played here. */
  stop(): void;
}
