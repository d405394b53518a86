import type { Account } from "./accounts";
import { ownMatchOf } from "./matches/matchAnswers";
import type { Matches } from "./matches/matches";

interface GameRecord {
  games: number;
  wins: number;
  /** Whole percent. */
  winRate: number;
}

/** What a player has achieved in rated matches: together, and in each game. */
export function recordsOf({ byId }: Matches, player: Account) {
  const results = [...byId.values()]
    .filter(({ rated, referee, seats }) => {
      return rated && referee.ended && seats.some(({ account }) => account === player);
    })
    .map((match) => ({ gameId: match.gameId, result: ownMatchOf(match, player).myResult }));
  const recordOf = (counted: typeof results): GameRecord => {
    const games = counted.length;
    const wins = counted.filter(({ result }) => result === "win").length;
    return { games, wins, winRate: games && Math.round((100 * wins) / games) };
  };
  const gameIds = new Set(results.map(({ gameId }) => gameId));
  return {
    stats: recordOf(results),
    games: [...gameIds].map((gameId) => ({
      gameId,
      ...recordOf(results.filter((each) => each.gameId === gameId)),
    })),
  };
}
