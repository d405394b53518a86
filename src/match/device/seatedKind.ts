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

/**
 * The differences between a table against bots and one that people share. `Game` is what is saved.
 */
export interface SeatedKind<Game> {
  mode: "bot" | "local";
  boundary: string;
  slotKey: string;
  /** Whether a game with these rules can be played at this kind of table. If absent, all can. */
  canReferee?(engine: GameRules): boolean;
  create(engine: GameRules, stream: RandomState, now: Clock["now"]): Game;
  /** Returns null if the save isn't valid for these rules. */
  restore(engine: GameRules, saved: unknown, now: Clock["now"]): Game | null;
  snapshot(game: Game): SavedPosition;
  isFinished(game: Game): boolean;
  startPlay(game: Game, context: SeatedContext): SeatedPlay;
}

/** What a `SeatedPlay` can use of its table. */
export interface SeatedContext
  extends Pick<TableContext<SeatedView>, "isLive" | "view" | "show" | "presentation"> {
  readonly profile: DeviceProfile;
  readonly clock: Clock;
  readonly loadBot: Loader<BotEntry> | undefined;
  /**
   * Saves after the last move has been painted, or at once if the page is hidden. Stops the table
   * if another tab has changed the save.
   */
  save(): void;
  /** Runs a step of the rules. If it throws, stops the table as `broken` and returns null. */
  guard<T>(step: () => T): T | null;
  push(state: GameState, meta: Partial<StateMeta> & Pick<StateMeta, "seq">): void;
  /** Tells the board that the game has ended in a way its state doesn't show, such as a forfeit. */
  end(result: GameResult): void;
  refuse(errorKey: string): void;
  /** Call this for each move that a bot has chosen. */
  botPlayed(played: BotPlayed): void;
}

export interface SeatedPlay {
  matchId: string;
  /** Null if all players share this device. */
  myPlayerId: PlayerId | null;
  /** The board needs its first state. */
  open(): void;
  /** The first board is ready. */
  begin(): void;
  /** The board's texts or animations have changed. */
  onBoardChange?(): void;
  /**
   * Must deliver the resulting state within a microtask, so that the board has it when its `await`
   * returns.
   */
  sendIntent(intent: GameMove, commandSeq: number, ageMs?: number): IntentAnswer;
  /** `pause` and `resume` follow the visibility of the page. */
  pause(): void;
  resume(): void;
  stop(): void;
}
