/*
 * Condenses the whole mission list into one card about a single mission. The mission in focus
 * decides the title, the description and the progress bar, while the reward counts cover the full
 * list. If the mission is unfinished and the caller supplies `playFor`, the main button starts a
 * match. Otherwise it opens the missions.
 */
import "./today.css";
import { localeJoiner } from "@/core/joinForLocale";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { LobbyAction } from "@/ui/lobby/LobbyAction";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { MissionRewardBadges } from "../MissionRewardBadges";
import { isClaimable, missionInFocus } from "../missionOrder";
import { useMissionTitle } from "../missionTexts";
import type { Mission } from "../missionTypes";

/** A button that opens the match for a mission. */
export interface MissionPlayAction {
  label: string;
  /** The destination, or the reason why there is none. */
  description: string;
  /**
   * Disables the card's main button only. The button for the mission's details stays usable.
   */
  disabled: boolean;
  onClick: () => void;
}

interface FocusCardProps {
  missions: readonly Mission[];
  /**
   * Called while rendering, and only for an unfinished mission, so it must not have side effects.
   */
  playFor: ((mission: Mission) => MissionPlayAction) | undefined;
  onOpenMissions: () => void;
}

/** The mission from `missionInFocus`, with a button to claim or continue it. */
export function FocusCard({ missions, playFor, onOpenMissions }: FocusCardProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const titleOf = useMissionTitle();
  const focus = missionInFocus(missions);
  // Undefined without a focus, for a complete mission or without `playFor`. The label, the
  // disabled state and the click handler below then each fall back to opening the missions.
  const play = focus && !focus.complete ? playFor?.(focus) : undefined;
  const ready = missions.filter(isClaimable);
  // A part of `ready`, not an addition to it: with three claimable rewards, one of them deferred,
  // the card says 3 and 1.
  const pending = ready.filter(({ deferred }) => deferred).length;

  const title = () => {
    if (focus) return titleOf(focus);
    // Deferred missions don't count as goals, so a list that has nothing else gets the text for an
    // empty list, not the one for finished goals.
    const hasGoals = missions.some(({ deferred }) => !deferred);
    return t(hasGoals ? "landing.goalsDone" : "economy.mission.empty");
  };
  const description = () => {
    if (!focus) return t("economy.mission.title");
    // A deferred mission shows that it is pending instead of its period.
    const period = t(`economy.mission.${focus.deferred ? "pending" : focus.period}`);
    if (focus.complete) return period;
    // The action's description may be the reason why it is disabled, so it must stay visible then.
    // Without an action, the name of the ranked mode takes its place.
    return period + localeJoiner(language) + (play?.description ?? t("modes.ranked.title"));
  };

  return (
    <div className="ds-home-goal">
      <LobbyAction
        compact
        tone={ready.length > 0 ? "success" : "primary"}
        icon={<Illustration name="missionReward" icon="missions" size="fill" />}
        title={title()}
        description={description()}
        meta={
          <>
            {focus && <Progress mission={focus} />}
            {ready.length > 0 && <p>{t("eventsPage.claimable", { count: ready.length })}</p>}
            {pending > 0 && <p>{`${t("economy.mission.pending")}: ${format(pending)}`}</p>}
          </>
        }
        actionLabel={
          play?.label ?? t(focus?.complete ? "landing.viewReward" : "landing.openMissions")
        }
        disabled={play?.disabled ?? false}
        onClick={play?.onClick ?? onOpenMissions}
      />
      {play && (
        <Button variant="ghost" size="sm" onClick={onOpenMissions}>
          {t("landing.missionDetails")}
          <Icon name="arrowNext" size="sm" />
        </Button>
      )}
    </div>
  );
}

function Progress({ mission }: { mission: Mission }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { target, complete } = mission;
  // Caps progress beyond the target, so 7 of 5 shows as 5 / 5 and the bar can't overflow.
  const progress = Math.min(mission.progress, target);
  // The caption isolates its figures from left to right, so that 3 / 5 isn't turned around within
  // right-to-left text.
  return (
    <>
      <MissionRewardBadges mission={mission} />
      <ProgressBar
        size="sm"
        value={progress}
        max={target}
        tone={complete ? "success" : "primary"}
        label={t("economy.mission.progressLabel", { progress, target })}
        caption={
          <>
            {t("economy.mission.progress")}{" "}
            <bdi dir="ltr">{`${format(progress)} / ${format(target)}`}</bdi>
          </>
        }
      />
    </>
  );
}
