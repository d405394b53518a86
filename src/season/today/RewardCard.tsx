/*
 * Turns the state of the daily streak into one card with a single button. The description and the
 * button label are chosen separately, each by the first condition that holds, so the order of the
 * checks matters. Claiming isn't done here: the button only calls `onOpen`.
 */
import { dailyStep } from "@/account/economy/economyFigures";
import { useTranslation } from "@/i18n/useTranslation";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { LobbyAction } from "@/ui/lobby/LobbyAction";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { DailyRewardState } from "../missionTypes";

interface RewardCardProps {
  streak: DailyRewardState;
  compact: boolean;
  offline: boolean;
  onOpen: () => void;
}

/** The daily reward. */
export function RewardCard({ streak, compact, offline, onOpen }: RewardCardProps) {
  const { t } = useTranslation();
  const { claimedToday, claimable, gem, blockedBy } = streak;
  // A step may pay no gems and still be open, in which case the card offers a check-in instead of
  // a reward.
  const pays = gem > 0;
  // A claimed day no longer waits for a match, even if `blockedBy` is still set.
  const awaitsMatch = !claimedToday && blockedBy === "ranked_finish";
  const step = dailyStep(streak);

  // Being offline comes first because it disables the button whatever the streak says. On a
  // compact card, a step of 0 gems that needs no match shows the weekly cap before any step count.
  const description = () => {
    if (offline) return t("economy.mission.offline");
    if (awaitsMatch) return t(`economy.streak.${pays ? "rankedRequired" : "rankedCheckIn"}`);
    if (compact && !pays) return t("economy.streak.weeklyCap");
    if (step) return t("economy.streak.step", step);
    return t(compact ? "landing.rewardReady" : "economy.streak.dailyHint");
  };
  // Doesn't look at `offline`, so the label stays the same while the button is disabled.
  const action = () => {
    if (awaitsMatch) return t("economy.streak.play");
    if (claimedToday) return t("economy.streak.claimedToday");
    if (!pays) return t("economy.streak.checkIn");
    return t(compact ? "landing.claimReward" : "economy.streak.claim");
  };

  return (
    <LobbyAction
      icon={<Illustration name="dailyReward" icon="sparkles" tone="reward" size="fill" />}
      title={t(compact && pays ? "landing.dailyReward" : "economy.streak.title")}
      description={description()}
      meta={claimable && pays && <CurrencyAmount currency="gem" amount={gem} />}
      actionLabel={action()}
      tone="reward"
      illustrated
      featured={!claimedToday}
      compact={compact}
      disabled={offline || claimedToday}
      onClick={onOpen}
    />
  );
}
