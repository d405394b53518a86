/*
 * Builds seats for tests by passing a made-up roster through the real buildSeatViews, so a change
 * there reaches the tests too. Nobody is active, absent or has missed a turn.
 */
import type { MatchSeat } from "../matchSeat";
import { buildSeatViews, type SeatView } from "./seats/seatView";

/**
 * Test seats: players 1, 2, 3 … at seats 0, 1, 2 …, with one team of odd and one of even players.
 */
export function testSeats(count: number, options: { teams?: boolean; me?: number } = {}) {
  // The viewer is player 1, at seat 0, unless options.me gives another user id.
  return buildSeatViews({
    roster: testRoster(count),
    presentation: testRoster(count).map(({ seat, userId }) => ({
      seat,
      playerId: userId,
      ...(options.teams && { team: { id: `${seat % 2}`, label: `Team ${seat % 2}` } }),
    })),
    activeSeats: [],
    absentSeats: [],
    connection: "live",
    myUserId: options.me ?? 1,
    missedTurns: {},
    fallbackName: () => "",
  }) satisfies SeatView[];
}

/**
 * User ids start at 1 but seats at 0: for a count of 2, P1 has seat 0 and P2 has seat 1.
 */
export function testRoster(count: number): MatchSeat[] {
  return Array.from({ length: count }, (_, seat) => ({
    userId: seat + 1,
    seat,
    name: `P${seat + 1}`,
  }));
}
