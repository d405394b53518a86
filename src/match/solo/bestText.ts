import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { type ShownRun, useSoloRecord } from "./useSoloTable";

/**
 * The best result on this device. Null before the first high score, or if the game shows its best
 * itself.
 */
export function useBestText(gameId: string, run: ShownRun): string | null {
  const { game } = run.view;
  const { best, isNew } = useSoloRecord(run);
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { order = "higher", unitKey } = game?.best ?? {};
  if (!game || order === "game") return null;
  if (order === "higher") {
    return best ? t(isNew ? "solo.newBest" : "solo.best", { score: format(best) }) : null;
  }
  if (best === null) return t("solo.noBest");
  const unit = unitKey ? t(`${gameId}-solo:${unitKey}`, { count: best }) : "";
  return t(isNew ? "solo.newBestCount" : "solo.bestCount", { value: format(best), unit });
}
