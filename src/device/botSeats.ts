import type { Clock } from "@/core/clock";
import type { BotEntry } from "@/runtime/bots/entry";
import type { BotDiagnostic } from "@/runtime/bots/runner";
import type { BotAssessment, BotLevel } from "@/runtime/bots/strategy";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";

/** How long a seat waits for the bot's code before the table plays its own move. */
export const LOAD_CAP_MS = 8000;

/** The table's situation, handed to the bot seats after every change. */
export interface SeatOffer {
  seq: number;
  turn: PlayerId | null;
  /** Who may act now. */
  actors: readonly PlayerId[];
  /** Each seat's own view of the state; a seat without one is not asked. */
  views: Readonly<Record<string, GameState>>;
  /** Whose action led here; null at a start, a restore or a phase advance. */
  actor: PlayerId | null;
}

/** What a table holds for the seats that bots play. */
export interface BotSeatDriver {
  isBot(playerId: PlayerId): boolean;
  offer(offer: SeatOffer): void;
  /** Fetches the bot before its turn comes: by then the network may be gone. */
  warmUp(): void;
  /** Stops all thinking; the next offer starts it again. */
  cancel(): void;
  /** Stops for good. */
  dispose(): void;
}

/** A move that a bot has made. */
export interface BotPlayed {
  playerId: PlayerId;
  /** How it thinks that it stands, where its game can tell. */
  assessment?: BotAssessment;
}

export interface BotSeatOptions {
  gameId: string;
  matchId: string;
  /** The seats to play. */
  seats: readonly PlayerId[];
  /** Everyone, in seat order. */
  players: readonly PlayerId[];
  /** The table's decision seed. */
  seed?: number;
  levels?: Readonly<Record<PlayerId, BotLevel>>;
  /** Plays the move on the table. */
  submit(playerId: PlayerId, move: GameMove): Promise<"accepted" | "refused" | (string & {})>;
  /** The table's own legal move for the seat. */
  fallback?(playerId: PlayerId): GameMove | null;
  /** From the game's profile. */
  pacing: { handoverMs: number; multiActionTurns: boolean; independentSeats: boolean };
  /** A bot's first choice was accepted. */
  onPlayed?(played: BotPlayed): void;
  /** Who is thinking, in ascending order, whenever that changes. */
  onThinking?(playerIds: PlayerId[]): void;
  onDiagnostic?(diagnostic: BotDiagnostic): void;
  /** Loads the game's bot; a game without one has no bot seats. */
  loadSource?: () => Promise<BotEntry>;
  budgetMs?: number;
  clock?: Clock;
}

/** For a table that no bot sits at. */
export const NO_BOT_SEATS: BotSeatDriver = {
  isBot: () => false,
  offer() {},
  warmUp() {},
  cancel() {},
  dispose() {},
};
