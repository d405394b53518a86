import { useEffect, useRef, useState } from "react";
import { dailyStep } from "@/account/economy/economyFigures";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { useToast } from "@/ui/toasts/useToast";
import { MissionResetTime } from "./MissionResetTime";
import type { DailyRewardState } from "./missionTypes";
import { RankedPlayAction } from "./RankedPlayAction";
import { StreakLadder } from "./StreakLadder";
import { type DailyOutcome, useDailyClaim } from "./useDailyClaim";

interface DailyRewardSheetProps {
  open: boolean;
  streak: DailyRewardState;
  onClose: () => void;
  /** Reads the missions again. */
  onChanged: () => Promise<boolean>;
  /** True if the last read failed, so that the streak may be outdated. */
  stale?: boolean;
}

export function DailyRewardSheet({
  open,
  streak,
  onClose,
  onChanged,
  stale = false,
}: DailyRewardSheetProps) {
  const { t } = useTranslation();
  const { offline, probing, retry } = useConnectivity();
  const pushToast = useToast();
  const { busy, recorded, blocked, claim, forget } = useDailyClaim(streak, onChanged, (outcome) => {
    if (!isOpen.current) return;
    pushToast(toastOf(outcome));
    if (!("errorKey" in outcome)) onClose();
  });
  const [wasOpen, setWasOpen] = useState(open);
  if (wasOpen !== open) {
    setWasOpen(open);
    if (open) forget(); // the day may have changed
  }
  const step = dailyStep({ ...streak, claimedToday: recorded });
  const { gem, resetsAt, claimable } = streak;
  const pays = gem > 0;
  const isOpen = useRef(open);
  useEffect(() => {
    isOpen.current = open;
    return () => {
      isOpen.current = false;
    };
  }, [open]);

  const takeLabel = () => {
    if (busy) return "common.loading";
    if (recorded) return "economy.streak.claimedToday";
    return pays ? "economy.streak.claim" : "economy.streak.checkIn";
  };

  return (
    <Sheet
      open={open}
      title={t("economy.streak.title")}
      onClose={onClose}
      footer={
        blocked ? (
          open && <RankedPlayAction disabled={offline || stale || busy} onLeave={onClose} />
        ) : (
          <Button
            block
            variant="reward"
            disabled={!claimable || recorded || busy || offline || stale}
            onClick={claim}
          >
            {t(takeLabel())}
          </Button>
        )
      }
    >
      <div className="flex items-center gap-3">
        <Illustration name={pays ? "dailyReward" : "events"} icon="gem" tone="reward" size="md" />
        <div className="grid gap-1 text-ds-muted text-ds-sm">
          <p>{t("economy.streak.dailyHint")}</p>
          <MissionResetTime at={resetsAt} />
        </div>
      </div>
      <StreakLadder streak={streak} open={recorded ? null : (step?.step ?? null)} />
      <div className="flex items-center justify-between gap-3">
        {step && <strong>{t("economy.streak.step", step)}</strong>}
        {pays ? (
          <CurrencyAmount currency="gem" amount={gem} size="lg" />
        ) : (
          <p>{t("economy.streak.weeklyCap")}</p>
        )}
      </div>
      {offline ? (
        <div className="flex items-center gap-3 text-ds-sm">
          <p role="status" className="flex-1">
            {t("economy.mission.offline")}
          </p>
          <Button variant="ghost" size="sm" disabled={probing} onClick={retry}>
            {t(probing ? "common.loading" : "common.retry")}
          </Button>
        </div>
      ) : (
        stale && <RetryLine message={t("economy.loadFailed")} onRetry={onChanged} />
      )}
      {blocked && (
        <p role="status">{t(`economy.streak.${pays ? "rankedRequired" : "rankedCheckIn"}`)}</p>
      )}
    </Sheet>
  );
}

function toastOf(outcome: DailyOutcome) {
  if ("errorKey" in outcome) {
    return { icon: "calendar", messageKey: outcome.errorKey, tone: "danger" } as const;
  }
  return outcome.gem > 0
    ? ({ icon: "calendar", messageKey: "economy.streak.claimed", tone: "success" } as const)
    : ({ icon: "calendar", messageKey: "economy.streak.streakSaved", tone: "info" } as const);
}
