import type { GameCard } from "@/catalog/gameCard";
import type { GameRecord } from "./playerProfile";

/** A game that a player has a record in, with what lists show of the game. */
export interface GameEntry {
  card: GameCard;
  record: GameRecord;
}

type Compare = (one: GameEntry, other: GameEntry) => number;

const byGames: Compare = (one, other) => other.record.games - one.record.games;
const byWins: Compare = (one, other) => other.record.wins - one.record.wins;

/** The ways to order the list, each with its text key; the first one holds at the start. */
export const RECORD_ORDERS = {
  played: { label: "profile.byGames", compare: byGames },
  wins: {
    label: "profile.byWins",
    compare: (one, other) => byWins(one, other) || byGames(one, other),
  },
} satisfies Record<string, { label: string; compare: Compare }>;

export type RecordOrder = keyof typeof RECORD_ORDERS;

/** The records of games that this version knows, in the order asked for. */
export function orderRecords(
  records: readonly GameRecord[],
  cards: readonly GameCard[],
  order: RecordOrder,
): GameEntry[] {
  const known = new Map(cards.map((card) => [card.id, card]));
  return records
    .flatMap((record) => {
      const card = known.get(record.gameId);
      return card ? [{ card, record }] : [];
    })
    .sort(RECORD_ORDERS[order].compare);
}
