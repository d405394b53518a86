/*
 * Shows the notices that belong above the list of games, each under its own condition, so several
 * can appear together or none at all. The data comes from the library object and the connectivity
 * context. Line draws the notices, with a button where something can be retried, and
 * OfflineSummary adds how many of the packed games are ready.
 */
import { useTranslation } from "react-i18next";
import { useConnectivity } from "@/core/connectivityContext";
import { useNumberFormat } from "@/i18n/useFormats";
import { Button } from "@/ui/buttons/Button";
import type { Library } from "./useLibrary";
import { PACKED_GAMES, readinessOf } from "./useOfflineReadiness";

interface LibraryStatusProps {
  library: Library;
  /**
   * True shows the summary of ready games even with a connection.
   */
  device: boolean;
  /**
   * Also holds back the "nothing played yet" line, because an empty list proves nothing if the
   * history could not be read. Offline, the failure gets no line, as the offline notice is there
   * already.
   */
  historyFailed: boolean;
}

/** What the player should know about the list before reading it; most often nothing. */
export function LibraryStatus({ library, device, historyFailed }: LibraryStatusProps) {
  const { t } = useTranslation();
  const { offline, probing, retry } = useConnectivity();
  const { pins, filters, recent } = library;
  return (
    <>
      {pins.signedIn && pins.failed && (
        <Line role="alert" action={t("common.retry")} onAction={pins.reload}>
          {t("savedGames.errors.read")}
        </Line>
      )}
      {pins.signedIn && offline && pins.loaded && <Line>{t("savedGames.offline")}</Line>}
      {pins.signedIn && pins.memoryOnly && <Line>{t("savedGames.memoryOnly")}</Line>}
      {filters.order === "recent" && !offline && historyFailed && (
        <Line>{t("savedGames.recentFailed")}</Line>
      )}
      {filters.order === "recent" && recent.length === 0 && !historyFailed && (
        <Line>{t("savedGames.recentEmpty")}</Line>
      )}
      {offline && (
        <Line
          role="status"
          action={t(probing ? "offline.checking" : "offline.retry")}
          onAction={retry}
          busy={probing}
        >
          {t("gamesPage.offlineNotice")}
        </Line>
      )}
      {(device || offline) && <OfflineSummary library={library} offline={offline} />}
    </>
  );
}

interface LineProps {
  role?: "alert" | "status";
  /**
   * Without a label there is no button, and `onAction` is then unused.
   */
  action?: string;
  onAction?: () => void;
  busy?: boolean;
  children: string;
}

function Line({ role, action, onAction, busy, children }: LineProps) {
  return (
    <div className="ds-library__line" role={role}>
      <span className="flex-1">{children}</span>
      {action && (
        <Button variant="neutral" size="sm" busy={busy} onClick={onAction}>
          {action}
        </Button>
      )}
    </div>
  );
}

function OfflineSummary({ library, offline }: { library: Library; offline: boolean }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Each entry is true, false or undefined while still unknown. True, false, true gives 2 of 3
  // ready; a single undefined shows the checking text instead, so no count appears that would soon
  // change.
  const states = PACKED_GAMES.map((game) => readinessOf(library.readiness, game));
  const ready = states.filter((state) => state === true).length;
  return (
    <div className="text-ds-xs text-ds-muted">
      <p className="font-bold text-ds-text">
        {states.includes(undefined)
          ? t("gamesPage.cache.checking")
          : t("gamesPage.offlineReady", { ready: format(ready), total: format(states.length) })}
      </p>
      <p>{t(offline ? "gamesPage.offlineHint" : "gamesPage.downloadHint")}</p>
    </div>
  );
}
