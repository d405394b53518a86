import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { GuidanceModePicker } from "../shell/tips/GuidanceModePicker";
import { GameTipDetail } from "../shell/tips/GuidanceTipSheet";
import type { TableMenu } from "../shell/useTableMenu";
import type { GamePack } from "../useGamePack";
import { useBestText } from "./bestText";
import { usePuzzleDate } from "./dailyPuzzle";
import { FullscreenRow } from "./FullscreenRow";
import { type ShownRun, useSoloBoard } from "./useSoloTable";

interface SoloMenuProps {
  gameId: string;
  gameName: string;
  run: ShownRun;
  menu: TableMenu;
  pack: GamePack;
  onNewGame: (() => void) | null;
  onResume: (() => void) | null;
}

/** What can be done beside playing, and what becomes of the run. */
export function SoloMenu(props: SoloMenuProps) {
  const { menu, gameName, run } = props;
  const { t } = useTranslation();
  const immersive = run.view.game?.layout === "immersive";
  return (
    <ActionSheet
      open={menu.open}
      title={immersive ? gameName : t("modes.solo.title")}
      onClose={() => menu.setOpen(false)}
      onClosed={menu.afterClose}
    >
      {immersive && <ImmersiveRows {...props} />}
      <RunFacts {...props} />
    </ActionSheet>
  );
}

/** A game that fills the screen has nowhere else to put these. */
function ImmersiveRows({ gameId, run, menu, onNewGame, onResume }: SoloMenuProps) {
  const { t } = useTranslation();
  const detail = useSoloBoard(run)?.detail;
  const best = useBestText(gameId, run) ?? detail;
  const closing = (act: () => void) => () => menu.closeThen(act);
  return (
    <>
      {onResume && (
        <ActionRow
          icon={<Icon name="play" />}
          label={t("solo.resume")}
          onClick={closing(onResume)}
        />
      )}
      <ActionRow icon={<NavIcon name="info" />} label={t("match.rules")} onClick={menu.showRules} />
      {onNewGame && (
        <ActionRow
          icon={<Icon name="replay" />}
          label={t("solo.new")}
          onClick={closing(onNewGame)}
        />
      )}
      <FullscreenRow />
      {best && <p className="text-ds-sm">{best}</p>}
    </>
  );
}

function RunFacts({ run, pack }: SoloMenuProps) {
  const { t } = useTranslation();
  const tipTitle = useId();
  const puzzleDate = usePuzzleDate(run.date, "long");
  const tip = useSoloBoard(run)?.tip;
  return (
    <>
      {tip && <GameTipDetail tip={tip} titleId={tipTitle} />}
      <GuidanceModePicker />
      <ul className="flex flex-col gap-2 text-ds-muted text-ds-sm">
        {puzzleDate && <li>{t("solo.daily.dated", { date: puzzleDate })}</li>}
        <li>{t("solo.description")}</li>
        <li>{t(`solo.offline.${pack.state}`)}</li>
        <li>{t(run.view.save === "saved" ? "solo.saved" : "solo.saveUnavailable")}</li>
        <li>{t("solo.storageNote")}</li>
      </ul>
      {pack.state === "failed" && (
        <ActionRow
          icon={<Icon name="download" />}
          label={t("solo.download")}
          onClick={pack.prepare}
        />
      )}
    </>
  );
}
