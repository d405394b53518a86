/*
 * Tells how the loading of the games list stands and offers a retry once no request is running. It
 * draws nothing when there is neither a failure nor a request, so callers may render it
 * unconditionally.
 */
import "./catalogNotice.css";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";

/**
 * GameRouteGuard spreads the whole GamesState into this component, so these names must stay equal
 * to the names there.
 */
interface CatalogNoticeProps {
  failed: boolean;
  refreshing?: boolean;
  /**
   * Softens a failure from "alert" to "status", since retries already run by themselves.
   */
  recovering?: boolean;
  loading?: boolean;
  retryAvailable?: boolean;
  reload: () => void;
  id?: string;
}

/** Shown while the server's list of games is loading, or after it has failed to load. */
export function CatalogNotice({
  failed,
  refreshing = false,
  recovering = false,
  loading = false,
  retryAvailable = true,
  reload,
  id,
}: CatalogNoticeProps) {
  const { t } = useTranslation();
  const busy = loading || refreshing;
  if (!failed && !busy) return null;
  return (
    <div
      id={id}
      className="ds-catalog-notice"
      role={busy || recovering ? "status" : "alert"}
      aria-live="polite"
      aria-busy={busy || undefined}
    >
      <span>{t(lineOf({ loading, refreshing, recovering }))}</span>
      {!busy && (
        <Button variant="ghost" size="sm" disabled={!retryAvailable} onClick={reload}>
          {t(retryAvailable ? "common.retry" : "common.retryLater")}
        </Button>
      )}
    </div>
  );
}

/**
 * The order matters when several are true: refreshing with recovering gives the refreshing text.
 * With none true the list has failed, because the component has returned null otherwise.
 */
function lineOf(state: { loading: boolean; refreshing: boolean; recovering: boolean }): string {
  if (state.loading) return "common.loading";
  if (state.refreshing) return "common.refreshing";
  return state.recovering ? "gamesPage.recovering" : "gamesPage.loadFailed";
}
