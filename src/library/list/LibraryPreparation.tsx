import { useEffect, useState } from "react";
import { useLibraryProgress } from "@/core/update/libraryProgress";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";

/** A start that soon knows its size is not worth a flash. */
const PATIENCE_MS = 800;

/** Shows the games being prepared for offline play, while they are. */
export function LibraryPreparation({ className }: { className?: string }) {
  const { t } = useTranslation();
  const { phase, done, total } = useLibraryProgress();
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const starting = phase === "preparing" && total === 0;
  const patient = useAfter(PATIENCE_MS, starting);
  // Where a browser keeps no games, the download waits for ever to begin.
  const hasBegun = total > 0 || (starting && patient);
  if (phase === "idle" || phase === "ready" || !hasBegun) return null;
  return (
    <section aria-label={t("gamesPage.preparation.title")} className={className}>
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
      <p className="mt-1 text-ds-xs text-ds-muted">
        {t(`gamesPage.preparation.${phase === "preparing" ? "hint" : phase}`)}
      </p>
    </section>
  );
}

/** True once `active` has lasted so long. */
function useAfter(delayMs: number, active: boolean): boolean {
  const [passed, setPassed] = useState(false);
  useEffect(() => {
    // Not on the way out: a screen that is only put away comes back with the line that it had.
    if (!active) return setPassed(false);
    const timer = setTimeout(setPassed, delayMs, true);
    return () => clearTimeout(timer);
  }, [delayMs, active]);
  return passed;
}
