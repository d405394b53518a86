import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { MissionResetTime } from "@/season/MissionResetTime";
import { useMissionsSeen } from "@/season/missionEvents";
import { inOrder } from "@/season/missionOrder";
import type { Mission, MissionPeriod } from "@/season/missionTypes";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { type CardWorld, MissionCard } from "./MissionCard";

interface MissionGroupProps {
  /** The period of the missions, or `pending` for rewards of earlier periods. */
  kind: MissionPeriod | "pending";
  missions: readonly Mission[];
  world: CardWorld;
}

export function MissionGroup({ kind, missions, world }: MissionGroupProps) {
  const { t } = useTranslation();
  const titleId = useId();
  if (missions.length === 0) return null;
  const isPending = kind === "pending";
  return (
    <section aria-labelledby={titleId} className="ds-page-section">
      {isPending ? (
        <header>
          <h2 id={titleId} className="font-extrabold text-ds-lg">
            {t("economy.mission.pending")}
          </h2>
          <p className="text-ds-muted text-ds-sm">{t("economy.mission.pendingHint")}</p>
        </header>
      ) : (
        <PeriodHeading period={kind} titleId={titleId} missions={missions} />
      )}
      <ul className="ds-mission-list">
        {(isPending ? missions : inOrder(missions)).map((mission) => (
          <MissionCard key={mission.id} mission={mission} world={world} />
        ))}
      </ul>
    </section>
  );
}

interface PeriodHeadingProps {
  period: MissionPeriod;
  titleId: string;
  missions: readonly Mission[];
}

function PeriodHeading({ period, titleId, missions }: PeriodHeadingProps) {
  const { t } = useTranslation();
  const resetsAt = missions[0]?.resetsAt ?? null;
  const seen = useMissionsSeen(period, resetsAt);
  const total = missions.length;
  const done = missions.filter(({ complete }) => complete).length;
  return (
    <header ref={seen} className="ds-mission-heading">
      <h2 id={titleId} className="font-extrabold text-ds-lg">
        {t(`economy.mission.${period}`)}
      </h2>
      <Badge tone={done === total ? "success" : "info"}>
        {t("economy.mission.completed", { done, total })}
      </Badge>
      {resetsAt && (
        <span className="ds-mission-heading__reset">
          <Icon name="timer" size="sm" />
          <MissionResetTime at={resetsAt} />
        </span>
      )}
    </header>
  );
}
