import { isRecord } from "@/core/isRecord";
import { isCount, nonNegativeCount } from "@/core/numbers";
import { fieldsOf } from "@/core/requests/readFields";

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

export function parsePrediction(body: unknown): Prediction | null {
  const { open, closesAt, closesAtSeq, sides, choice, split, outcome } = fieldsOf(body);
  if (typeof open !== "boolean" || !Array.isArray(sides)) return null;
  const known = sides.map(parseSide);
  if (known.includes(null)) return null;
  const chosen = nonNegativeCount(choice);
  return {
    open,
    closesAt: nonNegativeCount(closesAt),
    closesAtSeq: nonNegativeCount(closesAtSeq),
    sides: known as PredictionSide[],
    choice: chosen,
    split: chosen !== null && Array.isArray(split) ? split.filter(isShare) : null,
    outcome: OUTCOMES.find((each) => each === outcome) ?? null,
  };
}

function parseSide(value: unknown): PredictionSide | null {
  const { side, seats } = fieldsOf(value);
  const known = Array.isArray(seats) ? seats.filter(isCount) : [];
  return isCount(side) && known.length > 0 ? { side, seats: known } : null;
}

const isShare = (value: unknown): value is { side: number; percent: number } =>
  isRecord(value) && isCount(value.side) && isCount(value.percent);

export function parseCheerSummary(body: unknown): CheerSummary | null {
  const { total, fans, kinds, peak } = fieldsOf(body);
  if (!isCount(total) || !isCount(fans) || !isRecord(kinds)) return null;
  const given = CHEER_KINDS.filter((kind) => isCount(kinds[kind]) && kinds[kind] > 0);
  return {
    total,
    fans,
    kinds: Object.fromEntries(given.map((kind) => [kind, kinds[kind]])),
    peak: nonNegativeCount(peak) || null,
  };
}
