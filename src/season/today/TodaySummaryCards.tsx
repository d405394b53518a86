import "./today.css";
import { joinClasses } from "@/ui/foundations/joinClasses";
import type { DailyRewardState, Mission } from "../missionTypes";
import { FocusCard, type MissionPlayAction } from "./FocusCard";
import { PeriodCards } from "./PeriodCards";
import { RewardCard } from "./RewardCard";

export interface TodaySummaryProps {
  missions: readonly Mission[];
  streak: DailyRewardState | null;
  /** Opens the sheet of the daily reward. */
  onOpenStreak: () => void;
  onOpenMissions: () => void;
  className?: string;
  /** Only what is next: the reward of the day and one mission. */
  compact?: boolean;
  offline?: boolean;
  /** How to get on with a mission; for the one in focus. */
  playFor?: (mission: Mission) => MissionPlayAction;
}

/** The day's reward and the missions in a few cards, for screens that are about something else. */
export function TodaySummaryCards({
  missions,
  streak,
  onOpenStreak,
  onOpenMissions,
  className,
  compact = false,
  offline = false,
  playFor,
}: TodaySummaryProps) {
  return (
    <div className={joinClasses("ds-today-summary", compact && "ds-home-today", className)}>
      {streak && !(compact && streak.claimedToday) && (
        <RewardCard streak={streak} compact={compact} offline={offline} onOpen={onOpenStreak} />
      )}
      {compact ? (
        <FocusCard missions={missions} playFor={playFor} onOpenMissions={onOpenMissions} />
      ) : (
        <PeriodCards missions={missions} onOpenMissions={onOpenMissions} />
      )}
    </div>
  );
}
