import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import type { TableMenu } from "../shell/useTableMenu";
import { useGamePack } from "../useGamePack";
import { SoloMenu } from "./SoloMenu";
import type { SoloQuestion } from "./useSoloQuestion";
import type { ShownRun } from "./useSoloTable";

interface SoloSheetsProps {
  gameId: string;
  gameName: string;
  run: ShownRun;
  menu: TableMenu;
  question: SoloQuestion | null;
  onAnswer: (agreed: boolean) => void;
  onNewGame: (() => void) | null;
  /** Null where nothing is paused. */
  onResume: (() => void) | null;
}

/** What opens over a run. */
export function SoloSheets({ question, onAnswer, ...menu }: SoloSheetsProps) {
  const { t } = useTranslation();
  const { status, save } = menu.run.view;
  const saved = save === "saved";
  const pack = useGamePack("solo", menu.gameId, status === "ready");
  const questions = {
    leave: {
      title: t("solo.leave"),
      description: t(saved ? "solo.leaveWarning" : "solo.leaveUnsaved"),
      confirmLabel: t("solo.leave"),
    },
    newGame: {
      title: t("solo.new"),
      description: t("solo.restartWarning"),
      confirmLabel: t("solo.new"),
    },
    switchDaily: {
      title: t("solo.daily.switchTitle"),
      description: t("solo.daily.switchUnsaved"),
      confirmLabel: t("solo.daily.switch"),
    },
  };
  return (
    <>
      <SoloMenu {...menu} pack={pack} />
      {Object.entries(questions).map(([name, texts]) => (
        <ConfirmModal
          key={name}
          {...texts}
          open={question === name}
          tone={name === "leave" && saved ? "special" : "danger"}
          onConfirm={() => onAnswer(true)}
          onClose={() => onAnswer(false)}
        />
      ))}
    </>
  );
}
