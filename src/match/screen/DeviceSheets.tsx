/*
 * Brings together the menu, the settings and two confirmation dialogs of a game that runs on this
 * device. What is open is decided by state that the caller passes in. Choosing a new game in the
 * menu only asks the question; the table restarts when the player confirms it. Leaving is a
 * question as well, answered through `leaving`.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { MatchSettingsSheet } from "../shell/MatchSettingsSheet";
import type { TableMenu } from "../shell/useTableMenu";
import { useGamePack } from "../useGamePack";
import { DeviceMenu } from "./DeviceMenu";
import type { LeaveQuestion } from "./useLeaveQuestion";
import type { ShownTable } from "./useTableSession";

interface DeviceSheetsProps {
  mode: "bot" | "local";
  /**
   * The type of the board is left open, since only the table's status, its save state, the new
   * game question and the restart are used here.
   */
  table: ShownTable<unknown>;
  gameId: string;
  menu: TableMenu;
  /** The game has a guide to open. */
  hasRules: boolean;
  settingsOpen: boolean;
  onSettingsClose: () => void;
  /**
   * Confirming answers true and closing the dialog answers false, so backing out is an answer too.
   */
  leaving: LeaveQuestion;
}

/** What opens over a table that this device referees. */
export function DeviceSheets({
  mode,
  table,
  gameId,
  menu,
  hasRules,
  settingsOpen,
  onSettingsClose,
  leaving,
}: DeviceSheetsProps) {
  const { t } = useTranslation();
  // While the status is `loading`, the menu gets null instead of `newGame.ask`, which disables its
  // row. With any other status, failures included, a new game can be asked for.
  const { status, save, newGame } = table;
  const pack = useGamePack("bot", gameId, status === "ready");
  return (
    <>
      <DeviceMenu
        menu={menu}
        packState={pack.state}
        title={t(`modes.${mode}.title`)}
        description={t(mode === "bot" ? "device.description" : "device.localDescription")}
        save={save}
        hasRules={hasRules}
        onNewGame={status === "loading" ? null : newGame.ask}
      />
      <MatchSettingsSheet
        open={settingsOpen}
        botChatter={mode === "bot"}
        onClose={onSettingsClose}
      />
      <ConfirmModal
        open={newGame.open}
        title={t("device.newGame")}
        description={t("device.restartWarning")}
        confirmLabel={t("device.newGame")}
        onConfirm={table.restart}
        onClose={newGame.cancel}
      />
      <ConfirmModal
        open={leaving.open}
        title={t("solo.leave")}
        description={t("solo.leaveUnsaved")}
        confirmLabel={t("solo.leave")}
        onConfirm={() => leaving.answer(true)}
        onClose={() => leaving.answer(false)}
      />
    </>
  );
}
