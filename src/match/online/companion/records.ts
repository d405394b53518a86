import { fields, integer, isFlag, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { itemsOf, lenientReader, or, type Reader, strictReader } from "@/core/reading";

/* What spectators can do besides watching: cheer, and predict the winner. */

export const CHEER_KINDS = ["bravo", "great", "whatAMove", "support", "champion"] as const;
export type CheerKind = (typeof CHEER_KINDS)[number];

const OUTCOMES = ["right", "wrong", "none"] as const;
/** `none`: nobody won. */
export type PredictionOutcome = (typeof OUTCOMES)[number];

/** This spectator's prediction, and those of all others. */
export interface Prediction {
  open: boolean;
  /** Epoch seconds by the server's clock. */
  closesAt: number | null;
  /** Predictions close when the match reaches this `seq`. */
  closesAtSeq: number | null;
  sides: PredictionSide[];
  /** The side that this spectator has chosen. */
  choice: number | null;
  /** The percentages of all predictions; null until this spectator has made one. */
  split: { side: number; percent: number }[] | null;
  /** Null until the match is over. */
  outcome: PredictionOutcome | null;
}

/** Players who win together: one seat, or the seats of a team. */
export interface PredictionSide {
  side: number;
  seats: number[];
}

/** The cheers for a match's players, who never see who sent them. */
export interface CheerSummary {
  total: number;
  fans: number;
  kinds: Partial<Record<CheerKind, number>>;
  /** The highest number of spectators at the same time. */
  peak: number | null;
}

/** What a spectator has done during a match. Kept when the drawer closes. */
export interface CompanionMemory {
  prediction: Prediction | null;
  /** The side that the spectator cheers for. */
  side: number | null;
  /** The number of cheers, as last reported by the server. */
  used: number | null;
  limit: number | null;
  /** The next cheer is allowed at this time of the device's clock. */
  waitUntil: number;
  spent: boolean;
  /** A cheer that the server hasn't confirmed: it's being sent, or sending failed. */
  pending: PendingCheer | null;
  /** True while the pending cheer is being sent, even if the drawer is reopened meanwhile. */
  sending: boolean;
}

export interface PendingCheer {
  /** The same for each retry, so that the cheer counts only once. */
  key: string;
  kind: CheerKind;
  side: number;
}

export function emptyCompanionMemory(): CompanionMemory {
  return {
    prediction: null,
    side: null,
    used: null,
    limit: null,
    waitUntil: 0,
    spent: false,
    pending: null,
    sending: false,
  };
}

const readCount = or(isCount, null);
const readSeats = itemsOf(readCount);
const readShares = itemsOf(or(fields({ side: isCount, percent: isCount }), null));

const hasSeats = (seats: unknown): seats is unknown => readSeats(seats).length > 0;

const readPrediction = strictReader(
  { open: isFlag, sides: listOf(fields({ side: isCount, seats: hasSeats })) },
  {
    closesAt: readCount,
    closesAtSeq: readCount,
    sides: itemsOf(strictReader({ side: isCount }, { seats: readSeats })),
    choice: readCount,
    split: (shares) => (Array.isArray(shares) ? readShares(shares) : null),
    outcome: or(oneOf(...OUTCOMES), null),
  },
);

export function parsePrediction(body: unknown): Prediction | null {
  const prediction = readPrediction(body);
  return prediction?.choice === null ? { ...prediction, split: null } : prediction;
}

const readCheers = or(integer(1), undefined);

export const parseCheerSummary: Reader<CheerSummary | null> = strictReader(
  { total: isCount, fans: isCount, kinds: isRecord },
  {
    peak: or(integer(1), null),
    kinds: lenientReader({
      bravo: readCheers,
      great: readCheers,
      whatAMove: readCheers,
      support: readCheers,
      champion: readCheers,
    }),
  },
);
