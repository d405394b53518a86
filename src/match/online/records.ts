import { isFlag, isNumber, isText, nullOr } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { itemsOf, lenientReader, or, type Reader, strictReader, valuesOf } from "@/core/reading";
import { CARD_FIELDS } from "@/domain/people";
import { isPhaseDeadline, type PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { MatchSeat } from "../matchSeat";

/** One state of an online table, sent by the server to all viewers or to a single seat. */
export interface StatePush {
  /** Not validated yet: read it with a `PositionReader`. */
  state: unknown;
  /** NaN if the server sent none. */
  seq: number;
  /** End of the turn in epoch seconds by the server's clock, possibly with a fraction. */
  deadline?: number | null;
  phaseDeadline?: PhaseDeadline | null;
  serverTimeMs?: number;
  missedTurns?: Record<PlayerId, number>;
}

export interface SpectatorCount {
  count: number;
  peak?: number;
}

/**
 * A complete online match. It's read when a table opens, and whenever pushes may have been missed.
 */
export interface MatchSnapshot extends StatePush {
  players: MatchSeat[];
  /** Seats whose players should be connected to the match's channel. */
  presenceSeats?: number[];
  turnSeconds?: number;
  rated?: boolean;
  source?: "matchmaking" | "party" | (string & {});
  status: "active" | "finished" | "abandoned" | (string & {});
  /** Best first. */
  result?: PlayerId[];
  /** Null for a draw. */
  winnerId?: PlayerId | null;
  resultTiers?: number[] | null;
  spectators?: SpectatorCount | null;
  /** The channel on which spectators can follow the match. */
  watchChannel?: string | null;
}

/** A match whose state has been validated. */
export interface ReadMatch extends MatchSnapshot {
  state: GameState;
}

/** The request body of a move. */
export interface MoveRequest {
  move: { type: string } & Record<string, unknown>;
  /** `seq` of the last state that the player saw. */
  seq: number;
  round?: number;
}

const readStrikes = valuesOf(or(isNumber, null));
const readIds = itemsOf(or(isNumber, null));

const PUSH_FIELDS = {
  state: (state: unknown) => state,
  seq: or(isCount, Number.NaN),
  deadline: or(isNumber, null),
  phaseDeadline: or(isPhaseDeadline, null),
  serverTimeMs: or(isNumber, undefined),
  // If they are missing, the previous ones stay valid.
  missedTurns: (strikes: unknown) => (strikes ? readStrikes(strikes) : undefined),
};

export const readPush = lenientReader<StatePush>(PUSH_FIELDS);

const readSeats = itemsOf<MatchSeat>(
  strictReader(
    { userId: isNumber, seat: isCount },
    { ...CARD_FIELDS, publicId: or(isText, null), out: or(isFlag, undefined) },
  ),
);

export const readSpectators: Reader<SpectatorCount | null> = strictReader(
  { count: isCount },
  { peak: or(isCount, undefined) },
);

export const readSnapshot = lenientReader<MatchSnapshot>({
  ...PUSH_FIELDS,
  players: readSeats,
  presenceSeats: (seats) => (Array.isArray(seats) ? readIds(seats) : undefined),
  turnSeconds: or(isNumber, undefined),
  rated: or(isFlag, undefined),
  source: or(isText, undefined),
  status: or(isText, "active"),
  result: readIds,
  winnerId: or(isNumber, null),
  resultTiers: (tiers) => (Array.isArray(tiers) ? readIds(tiers) : null),
  spectators: readSpectators,
  watchChannel: or(nullOr(isText), undefined),
});
