/*
 * Lets spectators predict the winner and cheer for a side, and gives players a summary of their
 * cheers once the match is over. Both features work on sides instead of seats: `sidesOf` groups
 * partners, and predictions and cheers are stored by side number. `spectators.watched` yields the
 * match and account for the spectator calls, while the summary finds the player's seat itself.
 */
import { isCount } from "../../src/core/numbers";
import {
  CHEER_KINDS,
  type CheerKind,
  type CheerSummary,
  type Prediction,
  type PredictionSide,
} from "../../src/match/online/companion/records";
import type { Account } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import { teamOf } from "../matches/matchAnswers";
import { createMatches, type Match } from "../matches/matches";
import { scoreOf } from "../matches/rewards";
import { createSpectators } from "../matches/spectators";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

const PREDICTION_SECONDS = 60;
const MAX_CHEERS = 10;
const CHEER_SPACING_MS = 5000;
const CHEER_KEY = /^[0-9a-f]{32}$/;

interface Cheer {
  fan: Account;
  key: string;
  kind: CheerKind;
  side: number;
  atMs: number;
}

/** Predictions and cheers of spectators. */
export default function companion(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  const spectators = platform.part(createSpectators);
  // Keyed weakly by match, so choices and cheers can be collected together with the match and need
  // no clean-up.
  const choices = new WeakMap<Match, Map<Account, number>>();
  const cheers = new WeakMap<Match, Cheer[]>();

  // The split stays null until the viewer has chosen, so nobody sees the others' votes before
  // casting their own.
  function predictionOf(match: Match, viewer: Account): Prediction {
    const made = choices.get(match);
    const choice = made?.get(viewer) ?? null;
    const sides = sidesOf(match);
    // The window lasts at least 60 seconds and is longer when the match's patience is.
    const closesAt = match.startedAt + Math.max(PREDICTION_SECONDS, matches.patience.seconds);
    return {
      sides,
      choice,
      closesAt,
      closesAtSeq: null,
      open: !match.referee.ended && nowSeconds() < closesAt,
      split: choice === null ? null : splitOf(sides, [...made!.values()]),
      outcome: choice === null ? null : outcomeOf(match, choice),
    };
  }

  function cheer({ body }: Call, match: Match, fan: Account) {
    const kind = CHEER_KINDS.find((each) => each === body.kind);
    // A value that isn't a seat number is found in no side, so `side` stays undefined and the
    // request is refused below.
    const side = sidesOf(match).find(({ seats }) => seats.includes(body.seat as number))?.side;
    const { key } = body;
    if (!kind || side === undefined || typeof key !== "string" || !CHEER_KEY.test(key)) {
      refuse(422, { message: "watch.errors.generic" });
    }
    const all = cheers.get(match) ?? [];
    const own = all.filter((each) => each.fan === fan);
    const now = serverClock.now();
    // Rounded up so that a client never retries too early: 3.2 seconds after the last cheer, 1.8
    // remain and 2 is returned.
    const count = (used: number, lastMs: number) => ({
      used,
      limit: MAX_CHEERS,
      retryAfter: Math.max(0, Math.ceil((lastMs + CHEER_SPACING_MS - now) / 1000)),
    });
    // Without earlier cheers the last time counts as 0, which lies so far back that there is no
    // wait.
    const before = count(own.length, own.at(-1)?.atMs ?? 0);
    // A repeated request whose first response was lost.
    if (own.some((each) => each.key === key)) return before;
    // Comes after the check for repeats, so a retry still gets its count when the match has ended
    // meanwhile.
    if (match.referee.ended) refuse(409, { message: "watch.errors.ended" });
    // Checked before the pause, because waiting doesn't help once all ten are used.
    if (own.length >= MAX_CHEERS) refuse(409, { message: "watch.errors.cheer_spent", ...before });
    if (before.retryAfter > 0) {
      refuse(429, { message: "watch.errors.cheer_wait", ...before }, before.retryAfter);
    }
    cheers.set(match, [...all, { fan, key, kind, side, atMs: now }]);
    return count(own.length + 1, now);
  }

  return {
    calls: {
      "GET /matches/:id/prediction": (call) => {
        const { match, account } = spectators.watched(call);
        return predictionOf(match, account);
      },
      "POST /matches/:id/prediction": (call) => {
        const { match, account } = spectators.watched(call);
        const { side } = call.body;
        if (match.referee.ended) refuse(409, { message: "watch.errors.ended" });
        if (!predictionOf(match, account).open)
          refuse(409, { message: "watch.errors.vote_closed" });
        if (!isCount(side) || !sidesOf(match).some((each) => each.side === side)) {
          refuse(422, { message: "watch.errors.generic" });
        }
        // A later choice replaces the earlier one, so each account counts once while the window is
        // open.
        choices.set(match, (choices.get(match) ?? new Map()).set(account, side));
        return predictionOf(match, account);
      },
      "POST /matches/:id/cheers": (call) => {
        const { match, account } = spectators.watched(call);
        return cheer(call, match, account);
      },
      /** Available to players after the match. Doesn't say who cheered. */
      "GET /matches/:id/cheers": (call): CheerSummary | undefined => {
        const { account } = signedIn(call);
        const match = matches.byId.get(call.params.id ?? "");
        // -1 stands for both an unknown match and a caller without a seat, and both get the same
        // refusal.
        const seat = match?.seats.findIndex((each) => each.account === account) ?? -1;
        if (!match || seat < 0) refuse(403, { message: "matches.errors.forbidden" });
        // Until the match ends, players learn nothing about their cheers.
        if (!match.referee.ended) return undefined;
        const side = sidesOf(match).find(({ seats }) => seats.includes(seat))!.side;
        const mine = (cheers.get(match) ?? []).filter((each) => each.side === side);
        const kinds = CHEER_KINDS.map((kind) => [
          kind,
          mine.filter((each) => each.kind === kind).length,
        ]);
        return {
          total: mine.length,
          fans: new Set(mine.map(({ fan }) => fan)).size,
          kinds: Object.fromEntries(kinds),
          peak: match.audience.peak,
        };
      },
    },
  };
}

/** Partners form one side; other players are a side of their own. */
function sidesOf(match: Match): PredictionSide[] {
  const sides = new Map<number, number[]>();
  for (const seat of match.seats.keys()) {
    // A seat without a team becomes a side numbered after the seat itself.
    const side = teamOf(match, seat) ?? seat;
    sides.set(side, [...(sides.get(side) ?? []), seat]);
  }
  return [...sides].map(([side, seats]) => ({ side, seats }));
}

/** Whole percentages that add up to 100. */
function splitOf(sides: readonly PredictionSide[], made: readonly number[]) {
  // Rounds the running total and hands out the difference, so rounding errors don't add up. One
  // vote for each of three sides gives 33, then 67 - 33 = 34, then 100 - 67 = 33. `made` must not
  // be empty, which holds because the viewer's own choice is in it.
  let counted = 0;
  let given = 0;
  return sides.map(({ side }) => {
    counted += made.filter((each) => each === side).length;
    const percent = Math.round((100 * counted) / made.length) - given;
    given += percent;
    return { side, percent };
  });
}

/**
 * A match that ended without a winner gives "none". Otherwise the choice is right if any seat of
 * that side scored 1, so a win by either partner counts.
 */
function outcomeOf(match: Match, choice: number): Prediction["outcome"] {
  const { ended } = match.referee;
  if (!ended) return null;
  if (ended.winnerId === null) return "none";
  // Choices are checked against the sides before they are stored, so one is found.
  const { seats } = sidesOf(match).find(({ side }) => side === choice)!;
  return seats.some((seat) => scoreOf(ended, match.seats[seat]!.id) === 1) ? "right" : "wrong";
}
