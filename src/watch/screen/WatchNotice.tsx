import { useGames } from "@/catalog/online/useGames";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import type { WatchView } from "./watchedMatch";

interface WatchNoticeProps {
  view: WatchView;
  onRetry: () => void;
  onExit: () => void;
  /** Undefined if no other match is known. */
  onWatchNext?: () => void;
}

/** Shown instead of a match that can't be watched. */
export function WatchNotice({ view, onRetry, onExit, onWatchNext }: WatchNoticeProps) {
  const { t } = useTranslation();
  const games = useGames();
  if (view.phase === "closed") {
    return (
      <EmptyState
        icon="eye"
        title={t("watch.closed")}
        className="m-auto w-[calc(100%-2rem)]"
        action={
          <div className="flex flex-col gap-2">
            {onWatchNext && (
              <Button block onClick={onWatchNext}>
                {t("watch.next")}
              </Button>
            )}
            <Button block variant={onWatchNext ? "ghost" : "primary"} onClick={onExit}>
              {t("watch.back")}
            </Button>
          </div>
        }
      />
    );
  }
  if (view.error) {
    // The files of another build can only be loaded by reloading the page.
    const isOutdated = view.error === "match.assetsFailed";
    return (
      <RetryState
        message={t(view.error)}
        className="m-auto w-[calc(100%-2rem)]"
        {...(isOutdated && { retryLabel: t("crash.reload") })}
        onRetry={isOutdated ? () => location.reload() : onRetry}
      />
    );
  }
  if (games.failed) {
    return (
      <RetryState
        message={t("gamesPage.loadFailed")}
        className="m-auto w-[calc(100%-2rem)]"
        retryLabel={t(games.retryAvailable ? "common.retry" : "common.retryLater")}
        disabled={!games.retryAvailable}
        onRetry={games.reload}
      />
    );
  }
  return (
    <EmptyState
      icon="games"
      title={t("watch.notHere")}
      className="m-auto w-[calc(100%-2rem)]"
      action={<Button onClick={onExit}>{t("watch.back")}</Button>}
    />
  );
}
