import { useTranslation } from "@/i18n/useTranslation";
import { LateSpokenNews } from "../shell/status/LateSpokenNews";
import { type ShownRun, useSoloBoard } from "./useSoloTable";

/** What is heard of a run. */
export function SoloVoice({ run }: { run: ShownRun }) {
  const { t } = useTranslation();
  const { game, ended } = run.view;
  const board = useSoloBoard(run);
  // A game that fills the screen shows its end itself, and speaks of it.
  const standing = game?.layout === "immersive" ? [] : [ended && t("match.finished"), board?.text];
  return (
    <LateSpokenNews moves={board?.moves ?? []} lines={board?.spoken ?? []} standing={standing} />
  );
}
