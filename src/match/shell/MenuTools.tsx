/*
 * Renders the sound switch and the rules as rows of the table menu. The sound row takes its state
 * from the same hook as the button in the action bar, so both show and change one setting. Without
 * rules, the second row stays visible but is disabled.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { useSoundSwitch } from "./SoundToggle";
import type { TableMenu } from "./useTableMenu";

interface MenuToolsProps {
  menu: TableMenu;
  hasRules: boolean;
}

export function MenuTools({ menu, hasRules }: MenuToolsProps) {
  const { t } = useTranslation();
  const sound = useSoundSwitch();
  return (
    <>
      <ActionRow
        icon={<NavIcon name={sound.picture} />}
        label={sound.label}
        onClick={sound.toggle}
      />
      <ActionRow
        icon={<NavIcon name="info" />}
        label={t("match.rules")}
        disabled={!hasRules}
        onClick={menu.showRules}
      />
    </>
  );
}
