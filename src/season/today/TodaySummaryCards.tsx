import "./today.css";
import { joinClasses } from "@/ui/foundations/joinClasses";
import type { DailyRewardState, Mission } from "../missionTypes";
import { FocusCard, type MissionPlayAction } from "./FocusCard";
import { PeriodCards } from "./PeriodCards";
import { RewardCard } from "./RewardCard";

export interface TodaySummaryProps {
  missions: readonly Mission[];
  streak: DailyRewardState | null;
  /** Opens the daily reward's sheet. */
  onOpenStreak: () => void;
  onOpenMissions: () => void;
  className?: string;
  /** Shows only the daily reward and one mission. */
  compact?: boolean;
  offline?: boolean;
  /** Returns the button for the mission in focus. */
  playFor?: (mission: Mission) => MissionPlayAction;
}

/** A summary of the daily reward and the missions, for other screens. */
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
