import { useTranslation } from "@/i18n/useTranslation";
import { LateAnnouncer } from "../shell/status/LateAnnouncer";
import { type ShownRun, useSoloBoard } from "./useSoloTable";

/** Announces the run to screen readers. */
export function SoloAnnouncer({ run }: { run: ShownRun }) {
  const { t } = useTranslation();
  const { game, ended } = run.view;
  const board = useSoloBoard(run);
  // Immersive games show and announce their end themselves.
  const standing = game?.layout === "immersive" ? [] : [ended && t("match.finished"), board?.text];
  return (
    <LateAnnouncer moves={board?.moves ?? []} lines={board?.spoken ?? []} standing={standing} />
  );
}
