/*
 * Stacks the notices above the list, each with its own condition, so several can appear together.
 * Pin notices come first, then the one about the order passed as `children`, then the connection,
 * the download progress and the summary of offline games. The connection comes from the context,
 * and the rest from `library` and the props.
 */
import type { ReactNode } from "react";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { LibraryLine } from "./LibraryLine";
import { LibraryPreparation } from "./LibraryPreparation";
import type { Library } from "./useLibrary";
import { PACKED_GAMES, readinessOf } from "./useOfflineReadiness";

interface LibraryStatusProps {
  library: Library;
  /**
   * Shows the offline summary even while connected.
   */
  device: boolean;
  /** A notice about the order of the list. */
  children?: ReactNode;
}

/** Notices above the list; usually none. */
export function LibraryStatus({ library, device, children }: LibraryStatusProps) {
  const { t } = useTranslation();
  const { offline, probing, retry } = useConnectivity();
  // The notices about pins also require `signedIn`, so guests see none of them.
  const { pins } = library;
  return (
    <>
      {pins.signedIn && pins.failed && (
        <LibraryLine role="alert" action={t("common.retry")} onAction={pins.reload}>
          {t("savedGames.errors.read")}
        </LibraryLine>
      )}
      {pins.signedIn && offline && pins.loaded && (
        <LibraryLine>{t("savedGames.offline")}</LibraryLine>
      )}
      {pins.signedIn && pins.memoryOnly && <LibraryLine>{t("savedGames.memoryOnly")}</LibraryLine>}
      {children}
      {offline && (
        <LibraryLine
          role="status"
          action={t(probing ? "offline.checking" : "offline.retry")}
          onAction={retry}
          busy={probing}
        >
          {t(library.choice.length === 0 ? "offline.title" : "gamesPage.offlineNotice")}
        </LibraryLine>
      )}
      <LibraryPreparation />
      {(device || offline) && <OfflineSummary library={library} offline={offline} />}
    </>
  );
}

function OfflineSummary({ library, offline }: { library: Library; offline: boolean }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Covers all packed games, whatever filters are set. An entry is undefined while its files are
  // still being checked.
  const states = PACKED_GAMES.map((game) => readinessOf(library.readiness, game));
  // The states true, false, true give 2 of 3. A single undefined replaces the count with the
  // checking text, so no number that is too low is shown.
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
