import { useEffect, useRef } from "react";
import { dailyStep } from "@/account/economy/economyFigures";
import { useWallet } from "@/account/economy/useWallet";
import { useTranslation } from "@/i18n/useTranslation";
import type { DailyRewardState } from "@/season/missionTypes";
import { StreakLadder } from "@/season/StreakLadder";
import { Button } from "@/ui/buttons/Button";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";

interface StreakCardProps {
  streak: DailyRewardState;
  disabled: boolean;
  onOpen: () => void;
}

/** The daily rewards of this week. */
export function StreakCard({ streak, disabled, onOpen }: StreakCardProps) {
  const { t } = useTranslation();
  const { wallet, reload } = useWallet();
  const { weekly } = wallet ?? {};
  const { resetsAt } = streak;
  // A new day can start a new week with other rewards.
  const shownFor = useRef(resetsAt);
  useEffect(() => {
    if (shownFor.current !== resetsAt) reload();
    shownFor.current = resetsAt;
  }, [resetsAt, reload]);
  const { gem, claimedToday, claimable } = streak;
  const step = dailyStep(streak);
  const pays = gem > 0;
  const waits = streak.blockedBy === "ranked_finish";

  const line = () => {
    if (waits) return pays ? "rankedRequired" : "rankedCheckIn";
    if (claimedToday) return null;
    if (!pays) return "weeklyCap";
    return step ? null : "dailyHint";
  };
  const action = () => {
    if (waits) return "play";
    if (claimedToday) return "view";
    return pays ? "claim" : "checkIn";
  };
  const lineKey = line();

  return (
    <section aria-labelledby="weekly-rewards" className="ds-card ds-streak-card">
      <header className="ds-streak-card__head">
        <Illustration name={pays ? "missionChest" : "missions"} icon="gem" size="fill" />
        <div>
          <h2 id="weekly-rewards" className="font-extrabold">
            {t("economy.streak.title")}
          </h2>
          {step && <p className="text-ds-muted text-ds-xs">{t("economy.streak.step", step)}</p>}
        </div>
        {claimedToday ? (
          <Badge
            tone="success"
            icon={<Icon name="check" size="sm" />}
            className="whitespace-normal"
          >
            {t("economy.streak.claimedToday")}
          </Badge>
        ) : (
          pays && (
            <p className="ds-streak-card__today">
              <span>{t("economy.mission.today")}</span>
              <CurrencyAmount currency="gem" amount={gem} size="lg" />
            </p>
          )
        )}
      </header>
      <StreakLadder compact streak={streak} open={claimedToday ? null : (step?.step ?? null)} />
      {lineKey && <p className="text-ds-sm">{t(`economy.streak.${lineKey}`)}</p>}
      <footer className="ds-streak-card__foot">
        <Button
          size="sm"
          variant={claimable ? "reward" : "ghost"}
          disabled={disabled}
          onClick={onOpen}
        >
          {t(`economy.streak.${action()}`)}
        </Button>
        {weekly && (
          <p className="text-ds-muted text-ds-xs">
            {t("economy.wallet.allowance")}{" "}
            <strong className="text-ds-text">{t("economy.wallet.weeklyRemaining", weekly)}</strong>
          </p>
        )}
      </footer>
    </section>
  );
}
