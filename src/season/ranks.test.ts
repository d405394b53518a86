/*
 * Checks which game is picked as a player's best or latest one. Games are filtered before they are
 * compared, so `oldgame` is never picked, despite having the most matches and the latest play.
 */
import { expect, it } from "vitest";
import type { Ladder, PlayerStanding } from "@/domain/standing";
import type { RankTier } from "@/domain/vocabulary";
import { bestRankedGame, latestRankedGame } from "./ranks";

const ladder = (tier: RankTier | null, matches: number, lastPlayedAt = 0, provisional = false) =>
  ({ tier, matches, lastPlayedAt, provisional }) as Ladder;

const standing = {
  ranks: {
    chess: ladder("gold", 50, 300, true),
    hex: ladder("bronze", 3, 100),
    ludo: ladder("silver", 9, 100),
    pool: ladder("silver", 9, 200),
    oldgame: ladder("legend", 99, 999),
  },
} as unknown as PlayerStanding;

it("the best game has a settled rank, the latest can have any existing one", () => {
  const exists = (gameId: string) => gameId !== "oldgame";
  // `chess` is provisional and drops out. `ludo` and `pool` tie on tier and on 9 matches, so the
  // later play decides: 200 against 100.
  expect(bestRankedGame(standing, exists)?.gameId).toBe("pool");
  expect(latestRankedGame(standing, exists)?.gameId).toBe("chess");
  // The only accepted game is provisional, so no candidate is left.
  expect(bestRankedGame(standing, (gameId) => gameId === "chess")).toBeNull();
  expect(latestRankedGame(null, exists)).toBeNull();
});
