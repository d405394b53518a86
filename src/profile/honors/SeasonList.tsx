/*
 * Shows a list that is loaded page by page, together with its offline, failed, loading and empty
 * states. Each block has its own condition instead of one shared switch, so loaded entries stay
 * visible while the list is offline or a reload has failed. The caller's renderRow draws the
 * entries.
 */
import { Fragment, type ReactNode } from "react";
import type { CursorListState, CursorPage } from "@/account/useCursorList";
import type { Season } from "@/domain/standing";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { RetryState } from "@/ui/surfaces/RetryState";

interface SeasonListProps<Entry> {
  list: CursorListState<CursorPage<Entry>>;
  emptyTitle: string;
  emptyHint: string;
  /**
   * The result goes straight into a ul, so it should be an li. The key sits on the Fragment around
   * it.
   */
  renderRow: (entry: Entry) => ReactNode;
}

/** Past seasons, latest first. */
export function SeasonList<Entry extends { season: Season }>({
  list,
  emptyTitle,
  emptyHint,
  renderRow,
}: SeasonListProps<Entry>) {
  const { t } = useTranslation();
  // Being offline hides both retry prompts and disables the button for more. The empty message
  // also requires that nothing failed, so an error isn't presented as having no seasons.
  const { data, offline, loading, refreshing, loadingMore, failed, moreFailed } = list;
  return (
    <>
      {offline && <p role="status">{t("seasons.offline")}</p>}
      {!offline && failed && <RetryState message={t("seasons.loadFailed")} onRetry={list.reload} />}
      {loading && <ListSkeleton rows={3} />}
      {data?.entries.length === 0 && !failed && (
        <EmptyState icon="medal" title={emptyTitle}>
          {emptyHint}
        </EmptyState>
      )}
      {data && data.entries.length > 0 && (
        <ul className="flex flex-col gap-ds-row">
          {data.entries.map((entry) => (
            <Fragment key={entry.season.key}>{renderRow(entry)}</Fragment>
          ))}
        </ul>
      )}
      {!offline && moreFailed && (
        <RetryLine message={t("seasons.moreFailed")} onRetry={list.loadMore} />
      )}
      {data?.nextCursor && (
        <Button
          variant="neutral"
          block
          busy={loadingMore}
          disabled={offline || refreshing}
          onClick={list.loadMore}
        >
          {t("seasons.more")}
        </Button>
      )}
    </>
  );
}
