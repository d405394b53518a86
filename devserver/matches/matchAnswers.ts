/*
 * Describes a match from the viewpoint of one player, for lists of matches. `ownMatchOf` splits
 * the other seats into partners and opponents and derives the result from the player's place.
 * `placeOf` is shared with the results of games played on a device.
 */
import type { MatchEndedPayload } from "../../src/runtime/contract";
import type { Account } from "../accounts";
import { type Match, type Seated, statusOf } from "./matches";

/** A match as listed for one of its players. */
export function ownMatchOf(match: Match, account: Account) {
  const { id, gameId, source, rated, seats, referee, startedAt, finishedAt } = match;
  // The account must have a seat in the match.
  const me = seats.find((seat) => seat.account === account)!;
  const { ended, actors } = referee;
  const isPartner = partnersOf(match, me);
  const others = seats.filter((seat) => seat !== me);
  const place = ended ? placeOf(ended, me.id) : null;
  return {
    id,
    gameId,
    source,
    rated,
    kind: rated ? "ranked" : "friendly",
    status: statusOf(match),
    myTurn: actors.includes(me.id),
    startedAt: isoOf(startedAt),
    finishedAt: finishedAt && isoOf(finishedAt),
    partners: others.filter(isPartner).map(({ card }) => card),
    opponents: others.filter((seat) => !isPartner(seat)).map(({ card }) => card),
    myResult: ended && (place !== 1 ? "loss" : ended.winnerId === null ? "draw" : "win"),
    // With two players, the result alone says the place.
    myPlace: place && seats.length > 2 && !isTeamGame(match) ? { place, of: seats.length } : null,
  };
}

/** Null in games without teams. */
export function teamOf(match: Match, seat: number): number | null {
  // Partners sit opposite each other.
  return isTeamGame(match) ? seat % 2 : null;
}

const isTeamGame = ({ profile }: Match) => profile.capacity.seating === "teams";

function partnersOf(match: Match, me: Seated): (seat: Seated) => boolean {
  const teamAt = (seat: Seated) => teamOf(match, match.seats.indexOf(seat));
  const mine = teamAt(me);
  // Without teams `mine` is null, so nobody is a partner and all others are opponents.
  return (seat) => mine !== null && teamAt(seat) === mine;
}

/** Starts at 1. Tied players share the best place of their group. */
export function placeOf({ rankings, winnerId, tiers }: MatchEndedPayload, player: number) {
  // Without a winner all players form one group and share place 1. With a winner but no `tiers`,
  // the place is simply the index plus 1.
  const everybody = winnerId === null ? [rankings.length] : [];
  const index = rankings.indexOf(player);
  let start = 0;
  // With `tiers` of 1, 2 and 1, the player at index 2 is in the second group, which starts at
  // index 1, and gets place 2.
  for (const size of tiers ?? everybody) {
    if (index < start + size) return start + 1;
    start += size;
  }
  return index + 1;
}

const isoOf = (seconds: number) => new Date(seconds * 1000).toISOString();
