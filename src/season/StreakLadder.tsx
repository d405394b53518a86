import { useTranslation } from "@/i18n/useTranslation";
import { DailyStepTrail } from "@/ui/economy/DailyStepTrail";
import type { DailyRewardState } from "./missionTypes";

interface StreakLadderProps {
  streak: DailyRewardState;
  /** Today's step, or null if it has been claimed. */
  open: number | null;
  compact?: boolean;
}

const STEP_TEXTS = { taken: "stepTaken", open: "stepOpen", waiting: "stepWaiting" } as const;

/**
 * The steps of the week. Today's step shows its current reward, which can be lower because of the
 * weekly limit.
 */
export function StreakLadder({ streak, open, compact = false }: StreakLadderProps) {
  const { t } = useTranslation();
  const { week, gem: today } = streak;
  if (!week || week.rewards.length === 0) return null;
  return (
    <DailyStepTrail
      rewards={week.rewards.map((gem, index) => (index + 1 === open ? today : gem))}
      taken={week.claimed}
      open={open}
      label={t("economy.streak.ladder")}
      stepLabel={(step, gem, state) => t(`economy.streak.${STEP_TEXTS[state]}`, { step, gem })}
      compact={compact}
    />
  );
}
