import { tehranDay } from "../../src/core/format";
import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { type Family, type Platform, refuse, signedIn } from "../family";
import { createMatches } from "../matches/matches";

/** The steps that a player has taken. */
interface Trail {
  claimed: number;
  gems: number;
  /** Days in Tehran: of the last rated match, and of the last step. */
  playedOn: number;
  claimedOn: number;
}

const STEP_GEMS = [5, 5, 10, 10, 15, 15, 30];

/** One reward a day for whoever has finished a rated match, and the gems that come of it. */
export default function dailyReward(platform: Platform): Family {
  const trails = new Map<Account, Trail>();
  const today = () => tehranDay(serverClock.now());
  const trailOf = (account: Account) =>
    trails.get(account) ?? { claimed: 0, gems: 0, playedOn: 0, claimedOn: 0 };

  platform.part(createMatches).onEnded.add(({ rated, seats }) => {
    if (!rated) return;
    for (const { account } of seats) {
      if (account) trails.set(account, { ...trailOf(account), playedOn: today() });
    }
  });

  function stateOf({ claimed, playedOn, claimedOn }: Trail) {
    const claimedToday = claimedOn === today();
    const hasPlayed = playedOn === today();
    const steps = claimed % STEP_GEMS.length;
    return {
      week: { rewards: STEP_GEMS, claimed: claimedToday && steps === 0 ? claimed : steps },
      claimedToday,
      claimable: hasPlayed && !claimedToday,
      gem: STEP_GEMS[steps]!,
      blockedBy: hasPlayed ? null : "ranked_finish",
      resetsAt: null,
    };
  }

  return {
    calls: {
      "GET /economy/missions": (call) => ({
        missions: [],
        streak: stateOf(trailOf(signedIn(call).account)),
        pendingNextCursor: null,
        serverTime: new Date(serverClock.now()).toISOString(),
      }),
      "POST /economy/rewards/daily": (call) => {
        const { account } = signedIn(call);
        const trail = trailOf(account);
        const { claimable, claimedToday, gem, week } = stateOf(trail);
        if (!claimable) {
          const reason = claimedToday ? "daily_already_claimed" : "daily_ranked_finish_required";
          refuse(422, { message: `economy.errors.${reason}` });
        }
        const { claimed, gems } = trail;
        const taken = { claimed: claimed + 1, gems: gems + gem, claimedOn: today() };
        trails.set(account, { ...trail, ...taken });
        return { reward: { claimed: true, gem, step: week.claimed + 1 } };
      },
      "GET /economy/wallet": (call) => {
        const { gems } = trailOf(signedIn(call).account);
        return { wallet: { balances: { gem: gems }, weekly: { remaining: 0, cap: 0 } } };
      },
    },
  };
}
