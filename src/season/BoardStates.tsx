import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { RetryState } from "@/ui/surfaces/RetryState";
import type { SeasonResourceState } from "./useSeasonResource";

interface BoardStatesProps {
  board: Pick<SeasonResourceState<{ season: unknown }>, "data" | "failed">;
  onRetry: () => unknown;
  /** Number of rows. */
  count: number;
  /** Shown if the season has no rows yet. */
  empty: ReactNode;
  children: ReactNode;
}

/** Shows a leaderboard, or its loading, error or empty state. */
export function BoardStates({ board, onRetry, count, empty, children }: BoardStatesProps) {
  const { t } = useTranslation();
  const { data, failed } = board;
  if (data?.season && count > 0) {
    return (
      <>
        {failed && <RetryLine message={t("leaderboard.error")} onRetry={onRetry} />}
        {children}
      </>
    );
  }
  if (failed) return <RetryState message={t("leaderboard.error")} onRetry={onRetry} />;
  if (!data) return <RankSkeleton rows={5} />;
  if (data.season) return empty;
  return (
    <EmptyState icon="calendar" tone="info" title={t("leaderboard.noSeason")}>
      {t("leaderboard.noSeasonHint")}
    </EmptyState>
  );
}
