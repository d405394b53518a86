/*
 * Supplies the contents of the solo options menu in two blocks: actions for immersive games, and
 * facts about the run that apply to any game. The rows don't act while the menu is open but hand
 * their action to the menu, which runs it after closing.
 */
import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { GuidanceModePicker } from "../shell/tips/GuidanceModePicker";
import { GameTipDetail } from "../shell/tips/GuidanceTipSheet";
import type { TableMenu } from "../shell/useTableMenu";
import type { GamePack } from "../useGamePack";
import { useBestText } from "./bestText";
import { usePuzzleDate } from "./dailyPuzzle";
import { FullscreenRow } from "./FullscreenRow";
import { type ShownRun, useSoloBoard } from "./useSoloTable";

interface ImmersiveRowsProps {
  gameId: string;
  run: ShownRun;
  menu: TableMenu;
  /**
   * Null removes the row, as it does for `onResume`.
   */
  onNewGame: (() => void) | null;
  onResume: (() => void) | null;
}

/** Actions that other games show outside the menu; an immersive game has no room for them. */
export function ImmersiveRows({ gameId, run, menu, onNewGame, onResume }: ImmersiveRowsProps) {
  const { t } = useTranslation();
  const detail = useSoloBoard(run)?.detail;
  // The player's best result has priority; the game's own detail fills the place only if there is
  // none.
  const best = useBestText(gameId, run) ?? detail;
  // Wraps an action for `onClick`. `closeThen` keeps it until the sheet reports that it has
  // closed, so a question or the resumed board doesn't compete with the closing menu.
  // `FullscreenRow` isn't wrapped and leaves the menu open.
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

/**
 * Tells the player about the current tip, the date, saving and offline use. The offline line
 * builds its text key from `pack.state`, so each state of the pack needs a text under
 * `solo.offline`. Any save state other than "saved" is reported as unavailable. Only a failed pack
 * gets a row, which tries the download again through `pack.prepare`.
 */
export function RunFacts({ run, pack }: { run: ShownRun; pack: GamePack }) {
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
