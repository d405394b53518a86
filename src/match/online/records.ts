import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { MatchSeat } from "../matchSeat";

/** One state of an online table, as the server sends it: to all who watch, or to one seat alone. */
export interface StatePush {
  /** For a `PositionReader`. */
  state: unknown;
  seq: number;
  /** End of the turn, in epoch seconds of the server's clock; it may have a fraction. */
  deadline?: number | null;
  phaseDeadline?: PhaseDeadline | null;
  serverTimeMs?: number;
  missedTurns?: Record<PlayerId, number>;
}

export interface SpectatorCount {
  count: number;
  peak?: number;
}

/** A whole online match, as it is read when a table opens and whenever pushes may have been missed. */
export interface MatchSnapshot extends StatePush {
  players: MatchSeat[];
  /** Seats whose players are expected on the match's channel. */
  presenceSeats?: number[];
  turnSeconds?: number;
  rated?: boolean;
  source?: "matchmaking" | "party" | (string & {});
  status: "active" | "finished" | "abandoned" | (string & {});
  /** Best first. */
  result?: PlayerId[];
  /** Null: a draw. */
  winnerId?: PlayerId | null;
  resultTiers?: number[] | null;
  spectators?: SpectatorCount | null;
  /** For spectators: the channel on which the match can be followed. */
  watchChannel?: string | null;
}

/** A match whose state is known to be one of its game. */
export interface ReadMatch extends MatchSnapshot {
  state: GameState;
}

/** What a move asks of the server. */
export interface MoveRequest {
  move: { type: string } & Record<string, unknown>;
  /** The last state that the player saw. */
  seq: number;
  round?: number;
}
