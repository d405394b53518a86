/*
 * Connects the economy's functions to calls and controls. The calls work on the belongings of the
 * signed-in account: they read missions, trail and wallet, or claim a reward. The controls name a
 * player in the query instead, and change the same ledger, so their effects show up in the
 * player's wallet.
 */
import { createAccounts, playerBy } from "../accounts";
import { nowSeconds, serverClock } from "../clock";
import { allowanceLeft, balanceOf, WEEKLY_CAP } from "../economy/ledger";
import { claimMission, missionsAnswer } from "../economy/missions";
import { takeStep, trailAnswer } from "../economy/trail";
import { payFor, type Score } from "../matches/rewards";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

/**
 * The scores that the results control accepts, compared as text.
 */
const SCORES: readonly Score[] = [0, 0.5, 1];

/** Missions, the daily trail, and the gems that they pay. */
export default function missions(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  const belongingsOf = (call: Call) => signedIn(call).account.belongings;
  const named = ({ query }: Call) =>
    playerBy(accounts, query.get("player")) ?? refuse(404, { message: "No such player" });

  return {
    calls: {
      "GET /economy/missions": (call) => ({
        ...missionsAnswer(belongingsOf(call), nowSeconds(), call.query.get("after")),
        streak: trailAnswer(belongingsOf(call), nowSeconds()),
        serverTime: new Date(serverClock.now()).toISOString(),
      }),
      "POST /economy/missions/:id/claim": (call) => ({
        awarded: claimMission(signedIn(call).account, call.params.id!, nowSeconds()),
      }),
      "POST /economy/missions/events": (call) => void signedIn(call),
      "POST /economy/rewards/daily": (call) => ({
        reward: takeStep(belongingsOf(call), nowSeconds()),
      }),
      "GET /economy/wallet": (call) => {
        const { ledger } = belongingsOf(call);
        // The remaining allowance is worked out from the ledger for the current time, while the
        // cap is a constant.
        const weekly = { remaining: allowanceLeft(ledger, nowSeconds()), cap: WEEKLY_CAP };
        return { wallet: { balances: { gem: balanceOf(ledger) }, weekly } };
      },
    },
    controls: {
      "GET /ledger": (call) => named(call).belongings.ledger,
      /** Changes a player's gems. With `earned`, they count towards the weekly cap. */
      "POST /gems": (call) => {
        // The mere presence of the parameter counts, so an empty value or 0 has the same effect.
        const reason = call.query.has("earned") ? "mission_reward" : "admin_adjustment";
        const gems = Number(call.query.get("count"));
        named(call).belongings.ledger.push({ gems, reason, of: "control", at: nowSeconds() });
      },
      /** Simulates ranked matches that have just ended: `?player=…&game=chess&score=1&count=3`. */
      "POST /results": (call) => {
        const { query } = call;
        // A missing or unlisted score becomes 1, so 0.5 stays 0.5 but 0.7 turns into 1.
        const score = SCORES.find((each) => String(each) === query.get("score")) ?? 1;
        const match = { gameId: query.get("game") ?? "", endedAt: nowSeconds() };
        const times = Array.from({ length: Number(query.get("count") ?? 1) });
        // Pays once per simulated match, in sequence, and returns the last payment alone. With
        // count=3 the player is paid three times; with count=0 nothing is paid and the answer is
        // empty.
        return times.map(() => payFor(match, named(call), score, null)).at(-1);
      },
    },
  };
}
