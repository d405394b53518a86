import type { SaveAnswer } from "@/device/checkpoints/checkpointStore";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { MenuTools } from "../shell/MenuTools";
import type { TableMenu } from "../shell/useTableMenu";
import type { GamePack } from "../useGamePack";

interface DeviceMenuProps {
  menu: TableMenu;
  /** Whether the game opens without a network. */
  packState: GamePack["state"];
  title: string;
  description: string;
  save: SaveAnswer;
  /** The game has a guide to open. */
  hasRules: boolean;
  /** Null while the table is being set. */
  onNewGame: (() => void) | null;
}

const PACK_TEXTS = {
  loading: "device.offline.checking",
  ready: "device.offline.ready",
  failed: "device.offline.missing",
};

/** What can be done at a table that this device referees, and what becomes of its game. */
export function DeviceMenu({ menu, title, description, ...facts }: DeviceMenuProps) {
  return (
    <ActionSheet
      open={menu.open}
      title={title}
      description={description}
      onClose={() => menu.setOpen(false)}
      onClosed={menu.afterClose}
    >
      <MenuContent {...facts} menu={menu} />
    </ActionSheet>
  );
}

function MenuContent({
  menu,
  packState,
  save,
  hasRules,
  onNewGame,
}: Omit<DeviceMenuProps, "title" | "description">) {
  const { t } = useTranslation();
  return (
    <>
      <ul className="flex flex-col gap-1 text-ds-muted text-ds-sm">
        <li>{t(PACK_TEXTS[packState])}</li>
        <li>{t(save === "unavailable" ? "device.saveUnavailable" : "device.saved")}</li>
      </ul>
      <MenuTools menu={menu} hasRules={hasRules} />
      <ActionRow
        icon={<Icon name="replay" />}
        label={t("device.newGame")}
        disabled={onNewGame === null}
        onClick={() => {
          menu.setOpen(false);
          onNewGame?.();
        }}
      />
    </>
  );
}
