import type { Clock } from "@/core/clock";
import type { BotEntry } from "@/runtime/bots/entry";
import type { BotDiagnostic } from "@/runtime/bots/runner";
import type { BotAssessment, BotLevel } from "@/runtime/bots/strategy";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";

/** How long a seat waits for the bot's code before the table's fallback move is played. */
export const LOAD_CAP_MS = 8000;

/** The table's current situation. Offered to the bot seats after every change. */
export interface SeatOffer {
  seq: number;
  turn: PlayerId | null;
  /** The players who may act now. */
  actors: readonly PlayerId[];
  /** The state as each seat may see it. A seat without a view isn't asked. */
  views: Readonly<Record<string, GameState>>;
  /** The player whose action led to this state. Null after a start, a restore or a new phase. */
  actor: PlayerId | null;
}

export interface BotSeatDriver {
  isBot(playerId: PlayerId): boolean;
  offer(offer: SeatOffer): void;
  /** Loads the bot before its first turn, because the network may be gone by then. */
  warmUp(): void;
  /** Cancels all decisions. The next offer starts them again. */
  cancel(): void;
  dispose(): void;
}

export interface BotPlayed {
  playerId: PlayerId;
  /** The bot's own evaluation of its position, if the game has one. */
  assessment?: BotAssessment;
}

export interface BotSeatOptions {
  gameId: string;
  matchId: string;
  /** The bots' seats. */
  seats: readonly PlayerId[];
  /** All players, in seat order. */
  players: readonly PlayerId[];
  /** Seed of the bots' decisions. */
  seed?: number;
  levels?: Readonly<Record<PlayerId, BotLevel>>;
  /** Plays the move on the table. */
  submit(playerId: PlayerId, move: GameMove): Promise<"accepted" | "refused" | (string & {})>;
  /** Returns a legal move for the seat, for when the bot has none. */
  fallback?(playerId: PlayerId): GameMove | null;
  /** From the game's profile. */
  pacing: { handoverMs: number; multiActionTurns: boolean; independentSeats: boolean };
  /** Called if the bot's first choice was accepted. */
  onPlayed?(played: BotPlayed): void;
  /** Called with the thinking players, in ascending order, whenever they change. */
  onThinking?(playerIds: PlayerId[]): void;
  onDiagnostic?(diagnostic: BotDiagnostic): void;
  /** Undefined for games without a bot. */
  loadSource?: () => Promise<BotEntry>;
  budgetMs?: number;
  clock?: Clock;
}
