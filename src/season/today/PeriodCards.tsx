/*
 * Splits the missions into a card for today, one for this week and one for rewards left from
 * earlier periods. Deferred missions appear only in the last, so they don't distort the figures of
 * the running periods. Every card leads to the same place, `onOpenMissions`, and claims nothing
 * itself.
 */
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { LobbyAction } from "@/ui/lobby/LobbyAction";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { MissionResetTime } from "../MissionResetTime";
import { isClaimable } from "../missionOrder";
import type { Mission } from "../missionTypes";

interface PeriodCardsProps {
  missions: readonly Mission[];
  onOpenMissions: () => void;
}

/**
 * Progress of the daily and weekly missions, and the number of unclaimed rewards from earlier
 * periods.
 */
export function PeriodCards({ missions, onOpenMissions }: PeriodCardsProps) {
  const { t } = useTranslation();
  // Without the check for `deferred`, a daily mission from an earlier day would count towards
  // today's total.
  const running = (period: Mission["period"]) =>
    missions.filter((mission) => !mission.deferred && mission.period === period);
  // Kept in a variable because an empty week hides its card. The daily card is shown even without
  // missions, as 0 of 0.
  const weekly = running("weekly");
  // Counts rewards, not missions: a deferred mission that can't be claimed adds nothing, and at 0
  // the card disappears.
  const pending = missions.filter((mission) => mission.deferred && isClaimable(mission)).length;
  return (
    <>
      <PeriodCard titleKey="today" missions={running("daily")} onOpen={onOpenMissions} />
      {weekly.length > 0 && (
        <PeriodCard titleKey="thisWeek" missions={weekly} onOpen={onOpenMissions} />
      )}
      {pending > 0 && (
        <LobbyAction
          illustrated
          tone="success"
          icon={<Illustration name="missionReward" icon="missions" tone="success" size="fill" />}
          title={t("economy.mission.pending")}
          description={t("economy.mission.pendingHint")}
          actionLabel={t("eventsPage.claimable", { count: pending })}
          onClick={onOpenMissions}
        />
      )}
    </>
  );
}

interface PeriodCardProps {
  /**
   * Completes the translation key of the title, so `today` becomes `economy.mission.today`. A new
   * value needs a text under that name.
   */
  titleKey: "today" | "thisWeek";
  /**
   * These must all belong to the same running period, because the reset time is taken from the
   * first one.
   */
  missions: readonly Mission[];
  onOpen: () => void;
}

function PeriodCard({ titleKey, missions, onOpen }: PeriodCardProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // At 0 the bar, the reward count and the reset time are left out, which also keeps the bar from
  // getting a maximum of 0.
  const total = missions.length;
  const done = missions.filter(({ complete }) => complete).length;
  // Separate from `done`: with three missions, two complete and one of those claimable, the bar
  // shows 2 of 3, the text counts 1 reward, and the card turns to the success tone.
  const ready = missions.filter(isClaimable).length;
  return (
    <LobbyAction
      illustrated
      tone={ready > 0 ? "success" : "primary"}
      icon={<Illustration name="missionReward" icon="target" size="fill" />}
      title={t(`economy.mission.${titleKey}`)}
      description={t("eventsPage.missionsDone", { done: format(done), total: format(total) })}
      actionLabel={t("eventsPage.openMissions")}
      onClick={onOpen}
      meta={
        total > 0 && (
          <>
            <ProgressBar
              size="sm"
              value={done}
              max={total}
              label={t("economy.mission.progressLabel", { progress: done, target: total })}
            />
            {ready > 0 && <p>{t("eventsPage.claimable", { count: ready })}</p>}
            <MissionResetTime at={missions[0]?.resetsAt ?? null} />
          </>
        )
      }
    />
  );
}
