/*
 * Answers calls about matches: the running one, a player's history, state, moves, rewards and
 * rank. The calls with a match id go through ownMatch, which signs the caller in, finds the match
 * in the shared table and demands a seat; the match's referee then takes the move or gives the
 * state. Controls change the rating and patience settings, start matches and reveal full states.
 * The presence channel admits the same seated players and records their arrival.
 */
import { fields, isAnything, isNumber, isText } from "../../src/core/checks";
import { type Account, createAccounts, playerBy } from "../accounts";
import { addDeviceResult, createDeviceResults } from "../matches/deviceResults";
import { ownMatchOf } from "../matches/matchAnswers";
import { createMatches, type Match, seatedAccount } from "../matches/matches";
import { createRewards } from "../matches/rewards";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

export default function matches(platform: Platform): RouteGroup {
  const table = platform.part(createMatches);
  const rewards = platform.part(createRewards);
  const accounts = platform.part(createAccounts);
  const deviceResults = platform.part(createDeviceResults);

  function matchOf({ params }: Call): Match {
    return table.byId.get(params.id ?? "") ?? refuse(404, { message: "matches.errors.not_found" });
  }

  /** Returns the caller's match; refuses spectators. */
  function ownMatch(call: Call) {
    // Signing in comes first, then an unknown id gets 404, and a match without a seat for the
    // caller gets 403. Accounts are compared as objects, so a copy of an account would not be
    // recognised.
    const { account } = signedIn(call);
    const match = matchOf(call);
    const seat = match.seats.find((each) => each.account === account);
    return { account, match, seat: seat ?? refuse(403, { message: "matches.errors.forbidden" }) };
  }

  /** What other players see of a player in the match's presence channel. */
  const presenceOf = ({ id }: Account) => ({ id });

  const PAGE = 20;

  return {
    calls: {
      "GET /matches/active": (call) => {
        const { account } = signedIn(call);
        const match = table.runningOf(account, call.query.get("gameId") ?? undefined);
        // Without a running match this is false, and both ids in the answer are null.
        const myTurn = match?.referee.actors.includes(account.id) ?? false;
        return { matchId: match?.id ?? null, gameId: match?.gameId ?? null, myTurn };
      },
      "GET /matches/mine": (call) => {
        const { account } = signedIn(call);
        // The reversed order reaches the answer in the active list; the finished matches are
        // sorted again below.
        const mine = [...table.byId.values()]
          .filter((match) => match.seats.some((seat) => seat.account === account))
          .reverse();
        // Merges the ended matches of the table with the results that the player's device has sent
        // in, latest finish first. Matches can end in another order than they started, so sorting
        // by finish time is needed.
        const finished = [
          ...mine.flatMap((match) => (match.referee.ended ? ownMatchOf(match, account) : [])),
          ...(deviceResults.get(account) ?? []),
        ].sort((one, other) => Date.parse(`${other.finishedAt}`) - Date.parse(`${one.finishedAt}`));
        // The cursor is the id of the last match on the previous page. Without one, or with an
        // unknown one, findIndex gives -1 and the page starts at 0. With 45 finished matches, the
        // first page holds 0 to 19; its last id is found at 19, so the next starts at 20. The
        // third starts at 40, and as 45 is not above 60, its nextCursor is null.
        const from = finished.findIndex(({ id }) => id === call.query.get("before")) + 1;
        const page = finished.slice(from, from + PAGE);
        return {
          active: mine
            .filter(({ referee }) => !referee.ended)
            .map((match) => ownMatchOf(match, account)),
          finished: page,
          nextCursor: finished.length > from + PAGE ? page.at(-1)!.id : null,
        };
      },
      "POST /device/results": (call) => {
        addDeviceResult(deviceResults, signedIn(call).account, call.body);
      },
      "GET /matches/:id": (call) => {
        const { account, match } = ownMatch(call);
        // Reading the match also registers the caller in its presence channel, before the snapshot
        // is taken.
        platform.attend(`presence-match.${match.id}`, account, presenceOf(account));
        return table.snapshot(match, account);
      },
      "POST /matches/:id/moves": (call) => {
        const { match, seat } = ownMatch(call);
        // Checks just the outer shape: a move with a text type, and a number as seq. Whether the
        // move is allowed is up to the referee.
        if (!isMove(call.body)) refuse(422, { error: `${match.gameId}.errors.unknown_move` });
        const { move, seq, round } = call.body;
        // A round that isn't a number is left out instead of being refused.
        const { forfeited } = match.referee.move(seat.id, {
          move,
          seq,
          ...(isNumber(round) && { round }),
        });
        // Read after the move, so the answer already contains its effect. The forfeited field is
        // present only if the referee reported one.
        return {
          ...match.referee.push(seat.id),
          result: match.referee.result,
          ...(forfeited && { forfeited }),
        };
      },
      "GET /matches/:id/rewards": (call) => {
        const { match, account } = ownMatch(call);
        // Has to come before the lookup, as an unrated match would otherwise be reported as
        // pending.
        if (!match.rated) return NO_REWARDS;
        return rewards.of(match, account)?.rewards ?? { state: "pending" };
      },
      "GET /matches/:id/rank": (call) => {
        const { match, account } = ownMatch(call);
        // A rated match whose rank isn't there yet gets 202. An unrated one gets no content at
        // all.
        if (match.rated) return rewards.of(match, account)?.rank ?? new Answer(202, {});
      },
      "POST /matches/:id/reward-events": (call) => {
        // Checks that the caller has a seat and ignores the events themselves.
        ownMatch(call);
      },
    },
    controls: {
      "POST /ranked": ({ query }) => {
        // Any value other than 1, or none, turns the rating off.
        table.rating.on = query.get("on") === "1";
      },
      "POST /patience": ({ query }) => {
        table.patience.seconds = Number(query.get("seconds"));
      },
      // The full state of a player's last match, including hidden parts.
      "GET /match": ({ query }) => {
        const player = playerBy(accounts, query.get("player") ?? "");
        const isTheirs = (match: Match) => match.seats.some(({ account }) => account === player);
        const { referee } = [...table.byId.values()].findLast(isTheirs) ?? refuse(404, {});
        const { state, actors, ended } = referee;
        return { state, actors, seq: referee.push(null).seq, isOver: ended !== null };
      },
      // Starts a match between these players, as matchmaking would.
      "POST /match": async ({ query }) => {
        // Each name is looked up before anything starts, so one unknown player gives 404 and no
        // match. The seats follow the order of the player parameters.
        const seats = query.getAll("player").map((id) => playerBy(accounts, id) ?? refuse(404, {}));
        await table.start(query.get("game") ?? "", seats.map(seatedAccount), "matchmaking");
      },
    },
    channels: {
      "presence-match.:id": (account, { id = "" }) => {
        const match = table.byId.get(id);
        // The seat is checked before arrive, so that an outsider can't count as an arrived player.
        if (!match?.seats.some((seat) => seat.account === account)) return false;
        table.arrive(match, account);
        return presenceOf(account);
      },
    },
  };
}

/** For unrated matches. */
const NO_REWARDS = { state: "none", reason: "unrated", missions: [] };

const isMove = fields({ move: fields({ type: isText }), seq: isNumber, round: isAnything });
