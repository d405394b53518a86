/*
 * Works out the state of the daily reward and takes its next step. `takeStep` relies on
 * `trailAnswer` for every decision, so what the player is shown and what they get can't differ.
 * The trail holds the progress, the ledger the gems.
 */
import type { DailyRewardState } from "../../src/season/missionTypes";
import { dayAt, startOfDay, weekAt } from "../season/calendar";
import type { Belongings } from "./belongings";
import { allowanceLeft, refuseEconomy } from "./ledger";

const STEP_GEMS = [5, 5, 10, 10, 15, 15, 30];

export function trailAnswer({ trail, ledger }: Belongings, now: number): DailyRewardState {
  const today = dayAt(now);
  // Progress from another week counts as 0, so no reset has to run.
  const claimed = trail.week === weekAt(now) ? trail.claimed : 0;
  const claimedToday = trail.claimedOn === today;
  const isOpen = trail.finishedOn === today;
  // After claiming, `claimed` already includes today. With 6 claimed, this shows 15 if the sixth
  // was today's, otherwise 30 for the seventh.
  const gems = STEP_GEMS[claimedToday ? claimed - 1 : claimed]!;
  const isCovered = claimedToday || gems <= allowanceLeft(ledger, now);
  return {
    week: { rewards: STEP_GEMS, claimed },
    claimedToday,
    claimable: isOpen && !claimedToday,
    gem: isCovered ? gems : 0,
    blockedBy: isOpen || claimedToday ? null : "ranked_finish",
    resetsAt: new Date(startOfDay(today + 1) * 1000).toISOString(),
  };
}

/**
 * Takes today's step. When its gems would exceed the weekly cap, the step counts but pays nothing.
 */
export function takeStep(belongings: Belongings, now: number) {
  const { claimedToday, claimable, gem, week } = trailAnswer(belongings, now);
  if (claimedToday) refuseEconomy("daily_already_claimed");
  if (!claimable) refuseEconomy("daily_ranked_finish_required");
  const step = week!.claimed + 1;
  const { trail, ledger } = belongings;
  Object.assign(trail, { week: weekAt(now), claimed: step, claimedOn: dayAt(now) });
  if (gem > 0) ledger.push({ gems: gem, reason: "daily_reward", of: `step ${step}`, at: now });
  return { claimed: true, gem, step };
}
