/*
 * Holds the sheets of a seated table: the menu with its questions, the match settings and, if
 * there are levels, the choice of level. A step that needs an answer is asked about in
 * TableSheets, with texts prepared here for each kind of step. The component also requests the
 * game's files, which works only while it is mounted, even if no sheet is open.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import type { TableViewBase } from "../device/tableKind";
import { MatchSettingsSheet } from "../shell/MatchSettingsSheet";
import { MenuTools } from "../shell/MenuTools";
import type { TableMenu } from "../shell/useTableMenu";
import { useGamePack } from "../useGamePack";
import { BotLevelSheet } from "./BotLevelSheet";
import type { LevelChoice } from "./levelChoice";
import { TableSheets } from "./TableSheets";
import type { SeatedStep } from "./tableExits";
import type { CostlySteps } from "./useCostlySteps";

interface SeatedSheetsProps {
  mode: "bot" | "local";
  gameId: string;
  seats: number;
  /**
   * Only the common part of the view and the steps are needed, so these sheets don't depend on the
   * state of a particular game.
   */
  table: TableViewBase & { steps: CostlySteps<SeatedStep> };
  menu: TableMenu;
  hasRules: boolean;
  settingsOpen: boolean;
  onSettingsClose: () => void;
  levels?: LevelChoice;
}

/**
 * Keyed by the state of the pack, so a further state needs an entry here.
 */
const PACK_TEXTS = {
  loading: "device.offline.checking",
  ready: "device.offline.ready",
  failed: "device.offline.missing",
};

export function SeatedSheets({
  mode,
  gameId,
  seats,
  table,
  menu,
  hasRules,
  settingsOpen,
  onSettingsClose,
  levels,
}: SeatedSheetsProps) {
  const { t } = useTranslation();
  const { status, save, steps } = table;
  // Tied to the ready status, so a table that is loading or has failed does not count as ready for
  // its files.
  const pack = useGamePack("bot", gameId, status === "ready");
  // One text serves three steps, exit, changeGame and signUp, because each of them leaves the
  // table and gives up an unsaved game.
  const leaving = {
    title: t("solo.leave"),
    description: t("solo.leaveUnsaved"),
    confirmLabel: t("solo.leave"),
  };
  // Kept apart from leaving, because the player stays at the table and loses only the current
  // game.
  const beginningAnew = {
    title: t("device.newGame"),
    description: t("device.restartWarning"),
    confirmLabel: t("device.newGame"),
  };
  return (
    <>
      <TableSheets
        menu={menu}
        title={t(`modes.${mode}.title`)}
        description={t(mode === "bot" ? "device.description" : "device.localDescription")}
        steps={steps}
        questions={{
          newGame: beginningAnew,
          exit: leaving,
          changeGame: leaving,
          signUp: leaving,
        }}
      >
        <ul className="flex flex-col gap-1 text-ds-muted text-ds-sm">
          <li>{t(PACK_TEXTS[pack.state])}</li>
          <li>{t(save === "unavailable" ? "device.saveUnavailable" : "device.saved")}</li>
        </ul>
        <MenuTools menu={menu} hasRules={hasRules} />
        <ActionRow
          icon={<Icon name="replay" />}
          label={t("device.newGame")}
          disabled={status === "loading"}
          onClick={() => {
            // The menu closes first, so that a question raised by the step doesn't appear while
            // the menu is still open.
            menu.setOpen(false);
            steps.take("newGame");
          }}
        />
      </TableSheets>
      <MatchSettingsSheet
        open={settingsOpen}
        botChatter={mode === "bot"}
        onClose={onSettingsClose}
      />
      {levels && (
        <BotLevelSheet
          open={levels.isOpen}
          gameId={gameId}
          seats={seats}
          onClose={() => levels.setOpen(false)}
          onStart={levels.startAnew}
        />
      )}
    </>
  );
}
