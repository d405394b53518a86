/*
 * Lets the two people who played a match agree on another one. A first POST stores an offer in a
 * map keyed by the match and tells the other player; a POST from that player before the offer
 * expires starts the new match. DELETE withdraws or declines the offer, and GET only reads it.
 * Each handler asks endedMatch for the players and then standingOf, which turns the one shared
 * entry into the caller's own view of it.
 */
import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { createMatches, type Match } from "../matches/matches";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { publishToUser } from "../userChannel";

const OFFER_MS = 20_000;

type Rematch =
  | { status: "offered"; by: Account; expiresAtMs: number }
  | { status: "declined" }
  | { status: "matched"; matchId: string };

/** Another match between the same two players. */
export default function rematch(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const offers = new Map<Match, Rematch>();

  function endedMatch(call: Call) {
    const { account } = signedIn(call);
    const match = matches.byId.get(call.params.id ?? "");
    // Seats without an account add nothing here, so a match with one person, or with more than
    // two, is answered with 404.
    const people = match?.seats.flatMap((seat) => seat.account ?? []) ?? [];
    const other = people.find((each) => each !== account);
    if (!match || !people.includes(account) || people.length !== 2 || !other) {
      refuse(404, { message: "rematch.failed" });
    }
    return { account, other, match };
  }

  function standingOf(match: Match, account: Account) {
    const offer = offers.get(match);
    // No timer removes an expired offer. It stays in the map, counts as idle from here on, and is
    // overwritten by the next offer.
    if (!offer || (offer.status === "offered" && serverClock.now() > offer.expiresAtMs)) {
      return { status: "idle" };
    }
    if (offer.status !== "offered") return offer;
    // The map holds milliseconds, but clients get seconds: an offer made at 100,000 ms expires at
    // 120,000 and is sent as 120.
    const expiresAt = offer.expiresAtMs / 1000;
    // The same entry reads "offered" to the player who made it and "incoming" to the other. The
    // POST and DELETE handlers rely on this difference.
    return { status: offer.by === account ? "offered" : "incoming", expiresAt };
  }

  return {
    calls: {
      "GET /matches/:id/rematch": (call) => {
        const { match, account } = endedMatch(call);
        return standingOf(match, account);
      },
      "POST /matches/:id/rematch": async (call) => {
        const { match, account, other } = endedMatch(call);
        if (!match.referee.ended) refuse(409, { message: "rematch.failed" });
        const standing = standingOf(match, account);
        if (standing.status === "incoming") {
          const { gameId, seats, source } = match;
          // The seats are swapped, so that the other player starts.
          const next = await matches.start(gameId, seats.toReversed(), source);
          const found = { status: "matched", matchId: next.id } as const;
          offers.set(match, found);
          return found;
        }
        // Repeating an offer neither extends it nor notifies the other player again. After "idle"
        // or "declined" the code goes on and makes a new offer.
        if (standing.status === "offered" || standing.status === "matched") return standing;
        const expiresAtMs = serverClock.now() + OFFER_MS;
        offers.set(match, { status: "offered", by: account, expiresAtMs });
        const news = { matchId: match.id, expiresAt: expiresAtMs / 1000 };
        publishToUser(platform, other, "rematch.offered", news);
        return standingOf(match, account);
      },
      "DELETE /matches/:id/rematch": (call) => {
        const { match, account, other } = endedMatch(call);
        const { status } = standingOf(match, account);
        // A withdrawn offer leaves no trace, while a declined one stays in the map so that the
        // player who offered can read the refusal.
        if (status === "offered") offers.delete(match);
        if (status === "incoming") offers.set(match, { status: "declined" });
        if (status === "offered" || status === "incoming") {
          publishToUser(platform, other, "rematch.declined", { matchId: match.id });
        }
        return standingOf(match, account);
      },
    },
  };
}
