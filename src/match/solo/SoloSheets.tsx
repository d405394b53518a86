/*
 * Fills the shared table sheets for solo play, with the options menu as content and one question
 * for each step that may need confirming. The menu and the steps belong to the screen; this
 * component only turns them and the run's view into texts and rows.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { TableSheets } from "../screen/TableSheets";
import type { CostlySteps } from "../screen/useCostlySteps";
import type { TableMenu } from "../shell/useTableMenu";
import { useGamePack } from "../useGamePack";
import { ImmersiveRows, RunFacts } from "./SoloMenu";
import type { SoloStep } from "./useSoloSteps";
import type { ShownRun } from "./useSoloTable";

interface SoloSheetsProps {
  gameId: string;
  gameName: string;
  run: ShownRun;
  menu: TableMenu;
  /**
   * The names given to `steps.take` on the screen are the keys of `questions` below, so a new step
   * needs an entry there.
   */
  steps: CostlySteps<SoloStep>;
  onNewGame: (() => void) | null;
  /** Null if there is nothing to resume. */
  onResume: (() => void) | null;
}

export function SoloSheets({
  gameId,
  gameName,
  run,
  menu,
  steps,
  onNewGame,
  onResume,
}: SoloSheetsProps) {
  const { t } = useTranslation();
  const { status, save, game } = run.view;
  // Decides how leaving is described: a saved run gets the milder warning and the "special" tone,
  // any other save state the unsaved text and the "danger" tone.
  const isSaved = save === "saved";
  const isImmersive = game?.layout === "immersive";
  // Called here and not in the menu's contents, so that the pack is handled even if the player
  // never opens the menu. The last argument is false until the run is ready.
  const pack = useGamePack("solo", gameId, status === "ready");
  return (
    <TableSheets
      menu={menu}
      title={isImmersive ? gameName : t("modes.solo.title")}
      steps={steps}
      questions={{
        leave: {
          title: t("solo.leave"),
          description: t(isSaved ? "solo.leaveWarning" : "solo.leaveUnsaved"),
          confirmLabel: t("solo.leave"),
          tone: isSaved ? "special" : "danger",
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
      }}
    >
      {isImmersive && (
        <ImmersiveRows
          gameId={gameId}
          run={run}
          menu={menu}
          onNewGame={onNewGame}
          onResume={onResume}
        />
      )}
      <RunFacts run={run} pack={pack} />
    </TableSheets>
  );
}
