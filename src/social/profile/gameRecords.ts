/*
 * Joins a player's game records and ranks into one entry for each known game and sorts the
 * entries. orderRecords collects game ids from both sources, looks up the card, record and ladder
 * for each id, and sorts with the comparator that RECORD_ORDERS holds under the chosen key. The
 * comparators fall back on one another, so a tie in one figure is decided by the next.
 */
import type { GameCard } from "@/catalog/gameCard";
import type { Ladder } from "@/domain/standing";
import { compareRanks } from "@/season/ranks";
import type { GameRecord } from "./playerProfile";

/** A game in which a player has a record or rank. */
export interface GameEntry {
  card: GameCard;
  record?: GameRecord;
  ladder?: Ladder;
}

type Compare = (one: GameEntry, other: GameEntry) => number;

/**
 * Sorts in descending order, with a missing record counted as zero: 9 games against 4 give 4 - 9 =
 * -5, which puts the 9 first.
 */
const byGames: Compare = (one, other) => (other.record?.games ?? 0) - (one.record?.games ?? 0);
const byWins: Compare = (one, other) => (other.record?.wins ?? 0) - (one.record?.wins ?? 0);
const byRank: Compare = (one, other) =>
  compareRanks(one.ladder, other.ladder) || byGames(one, other);

/** Sort orders with their text keys; the first is the default. */
export const RECORD_ORDERS = {
  rank: { label: "profile.byRank", compare: byRank },
  played: {
    label: "profile.byGames",
    // byRank ends with byGames, which is 0 again at this point, so entries equal in both keep
    // their order.
    compare: (one, other) => byGames(one, other) || byRank(one, other),
  },
  wins: {
    label: "profile.byWins",
    compare: (one, other) => byWins(one, other) || byRank(one, other),
  },
} satisfies Record<string, { label: string; compare: Compare }>;

export type RecordOrder = keyof typeof RECORD_ORDERS;

/** Returns the sorted entries; games unknown to this build are skipped. */
export function orderRecords(
  records: readonly GameRecord[],
  ranks: Readonly<Record<string, Ladder>>,
  cards: readonly GameCard[],
  order: RecordOrder,
): GameEntry[] {
  // The set gives a game found in both sources one entry, and lets a game with only a rank or only
  // a record appear too.
  const ids = new Set([...records.map(({ gameId }) => gameId), ...Object.keys(ranks)]);
  return [...ids]
    .flatMap((id): GameEntry[] => {
      const card = cards.find((each) => each.id === id);
      const record = records.find(({ gameId }) => gameId === id);
      return card ? [{ card, record, ladder: ranks[id] }] : [];
    })
    .sort(RECORD_ORDERS[order].compare);
}
