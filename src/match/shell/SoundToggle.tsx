import { useSettings } from "@/account/settings/useSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { NavIcon } from "@/ui/navigation/NavIcon";

/** Mutes the game, in the bar under the table or as a row of a menu. */
export function SoundToggle({ inMenu = false }: { inMenu?: boolean }) {
  const { t } = useTranslation();
  const { settings, update } = useSettings();
  const on = settings.audio.sound;
  const label = t(on ? "match.settings.muteSound" : "match.settings.unmuteSound");
  const picture = on ? "volume" : "volumeOff";
  const toggle = () => void update({ audio: { sound: !on } });

  if (inMenu) return <ActionRow icon={<NavIcon name={picture} />} label={label} onClick={toggle} />;
  return (
    <IconButton
      emblem={
        <NavIcon name={picture} caption={t(on ? "match.tools.mute" : "match.tools.unmute")} />
      }
      label={label}
      title={label}
      pressed={!on}
      className="game-action"
      onClick={toggle}
    />
  );
}
