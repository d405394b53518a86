import { useEffect, useState } from "react";
import { useLibraryProgress } from "@/core/update/libraryProgress";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";

/** Delay before the bar appears while the total size is unknown. */
const PATIENCE_MS = 800;

/** Progress of downloading all games for offline play. */
export function LibraryPreparation({ className }: { className?: string }) {
  const { t } = useTranslation();
  const { phase, done, total } = useLibraryProgress();
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const starting = phase === "preparing" && total === 0;
  const patient = useAfter(PATIENCE_MS, starting);
  // If the browser can't store games, the download never starts.
  const hasBegun = total > 0 || (starting && patient);
  // If the storage was full before this visit, the progress is unknown.
  const isShown = hasBegun || phase === "full";
  if (phase === "idle" || phase === "ready" || !isShown) return null;
  return (
    <section aria-label={t("gamesPage.preparation.title")} className={className}>
      {hasBegun && (
        <ProgressBar
          size="sm"
          tone="info"
          value={done}
          max={Math.max(total, 1)}
          label={t("gamesPage.preparation.label")}
          caption={
            <span className="flex items-center gap-2">
              <Icon name="offline" size="sm" />
              <span className="flex-1">{t("gamesPage.preparation.title")}</span>
              <span>
                {total > 0
                  ? t("gamesPage.preparation.percent", { percent: percent.format(done / total) })
                  : t("gamesPage.preparation.starting")}
              </span>
            </span>
          }
        />
      )}
      <p className="mt-1 text-ds-xs text-ds-muted">
        {t(`gamesPage.preparation.${phase === "preparing" ? "hint" : phase}`)}
      </p>
    </section>
  );
}

/** True once `active` has been true for `delayMs`. */
function useAfter(delayMs: number, active: boolean): boolean {
  const [passed, setPassed] = useState(false);
  useEffect(() => {
    // Not in the cleanup, which also runs when the screen is only hidden.
    if (!active) return setPassed(false);
    const timer = setTimeout(setPassed, delayMs, true);
    return () => clearTimeout(timer);
  }, [delayMs, active]);
  return passed;
}
