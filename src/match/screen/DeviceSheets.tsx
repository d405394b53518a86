import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { MatchSettingsSheet } from "../shell/MatchSettingsSheet";
import { DeviceMenu } from "./DeviceMenu";
import type { ShownTable } from "./useTableSession";

interface DeviceSheetsProps extends Omit<Parameters<typeof DeviceMenu>[0], "save" | "onNewGame"> {
  table: ShownTable<unknown>;
  settingsOpen: boolean;
  onSettingsClose: () => void;
}

/** What opens over a table that this device referees. */
export function DeviceSheets({ table, settingsOpen, onSettingsClose, ...menu }: DeviceSheetsProps) {
  const { t } = useTranslation();
  const { view, newGame } = table;
  return (
    <>
      <DeviceMenu
        {...menu}
        save={view.save}
        onNewGame={view.status === "loading" ? null : newGame.ask}
      />
      <MatchSettingsSheet open={settingsOpen} onClose={onSettingsClose} />
      <ConfirmModal
        open={newGame.open}
        title={t("device.newGame")}
        description={t("device.restartWarning")}
        confirmLabel={t("device.newGame")}
        onConfirm={table.restart}
        onClose={newGame.cancel}
      />
    </>
  );
}
