import { useState } from "react";
import type { MyMatchesState } from "@/account/myMatches";
import { useGameNames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { DailyRewardSheet } from "@/season/DailyRewardSheet";
import { useMissionMatches } from "@/season/missionMatches";
import type { Mission } from "@/season/missionTypes";
import type { MissionPlayAction } from "@/season/today/FocusCard";
import { TodaySummaryCards } from "@/season/today/TodaySummaryCards";
import { useMissions } from "@/season/useMissions";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { Skeleton } from "@/ui/surfaces/Skeleton";

/** Today's reward and one mission. */
export function HomeToday({ history }: { history: MyMatchesState }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const offline = useOffline();
  const { data, failed, reload } = useMissions();
  const playFor = usePlayAction(history);
  const [sheetOpen, setSheetOpen] = useState(false);

  const isStale = failed && !offline;
  if (!data && !isStale) return !offline && <Skeleton className="h-36" />;
  return (
    <>
      {isStale && <RetryLine message={t("landing.rewardsFailed")} onRetry={reload} />}
      {data && (
        <TodaySummaryCards
          compact
          missions={data.missions}
          streak={data.streak}
          offline={offline}
          playFor={playFor}
          onOpenStreak={() => setSheetOpen(true)}
          onOpenMissions={() => navigate(paths.missions)}
        />
      )}
      {data?.streak && (
        <DailyRewardSheet
          open={sheetOpen}
          streak={data.streak}
          stale={failed}
          onChanged={reload}
          onClose={() => setSheetOpen(false)}
        />
      )}
    </>
  );
}

const TEXTS = {
  loading: "common.loading",
  failed: "landing.playDataFailed",
  none: "economy.mission.gameUnavailable",
  elsewhere: "landing.finishCurrent",
  open: "landing.rankedGame",
} as const;

/** Returns a function that gives the button for a mission. */
function usePlayAction(history: MyMatchesState): (mission: Mission) => MissionPlayAction {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const offline = useOffline();
  const nameOf = useGameNames();
  const wayTo = useMissionMatches(history);
  return (mission) => {
    const { state, destination } = wayTo(mission);
    const key = offline ? "economy.mission.offline" : TEXTS[state];
    return {
      label: t(destination?.resume ? "landing.resume" : "economy.mission.play"),
      description: t(key, { game: nameOf(destination?.gameId ?? null) }),
      disabled: offline || !destination,
      onClick: () => destination && navigate(destination.path),
    };
  };
}
