import { fields, isFlag, listOf, oneOf, whole } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { itemsOf, lenientReader, or, type Reader, strictReader } from "@/core/reading";

/* Predictions and cheers: what the spectators of a match do besides looking on. */

export const CHEER_KINDS = ["bravo", "great", "whatAMove", "support", "champion"] as const;
export type CheerKind = (typeof CHEER_KINDS)[number];

const OUTCOMES = ["right", "wrong", "none"] as const;
/** How a prediction turned out; `none`: nobody won. */
export type PredictionOutcome = (typeof OUTCOMES)[number];

/** Who wins, as this spectator and the others think. */
export interface Prediction {
  open: boolean;
  /** Epoch seconds of the server's clock. */
  closesAt: number | null;
  /** The match's `seq` from which on it is too late. */
  closesAtSeq: number | null;
  sides: PredictionSide[];
  /** The side that this spectator backs. */
  choice: number | null;
  /** Whole percent of all predictions; known only to those who have made theirs. */
  split: { side: number; percent: number }[] | null;
  /** Once the match is over. */
  outcome: PredictionOutcome | null;
}

/** Those who win together: one seat, or a team's. */
export interface PredictionSide {
  side: number;
  seats: number[];
}

/** How a match's players were cheered on; they never learn by whom. */
export interface CheerSummary {
  total: number;
  fans: number;
  kinds: Partial<Record<CheerKind, number>>;
  /** The most who watched at once. */
  peak: number | null;
}

/** What a spectator has done so far at a match; it outlives the drawer in which they did it. */
export interface CompanionMemory {
  prediction: Prediction | null;
  /** The side that they cheer for. */
  side: number | null;
  /** Cheers, as the server last counted them. */
  used: number | null;
  limit: number | null;
  /** No cheer before this time of the device's clock. */
  waitUntil: number;
  spent: boolean;
  /** On its way, or lost on it. */
  pending: PendingCheer | null;
  /** The pending cheer is on its way; a drawer that opens meanwhile shows it so. */
  sending: boolean;
}

export interface PendingCheer {
  /** The same each time this cheer is sent, so that it counts once. */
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

const readCheers = or(whole(1), undefined);

export const parseCheerSummary: Reader<CheerSummary | null> = strictReader(
  { total: isCount, fans: isCount, kinds: isRecord },
  {
    peak: or(whole(1), null),
    kinds: lenientReader({
      bravo: readCheers,
      great: readCheers,
      whatAMove: readCheers,
      support: readCheers,
      champion: readCheers,
    }),
  },
);
