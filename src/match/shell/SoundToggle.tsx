/*
 * Mutes and unmutes the game through the audio settings. The hook turns the stored value into a
 * label, an icon and a toggle function, and the button draws them; other components can use the
 * hook with their own layout. The label names what a press will do, while the icon shows the
 * current state.
 */
import { useSettings } from "@/account/settings/useSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";

/** State, label and icon of the button that mutes the game. */
export function useSoundSwitch() {
  const { t } = useTranslation();
  const { settings, update } = useSettings();
  const on = settings.audio.sound;
  return {
    on,
    label: t(on ? "match.settings.muteSound" : "match.settings.unmuteSound"),
    picture: on ? "volume" : "volumeOff",
    // Writes the opposite of the value seen at the last render, so two calls before the next
    // render request the same value.
    toggle: () => void update({ audio: { sound: !on } }),
  } as const;
}

export function SoundToggle() {
  const { t } = useTranslation();
  const { on, label, picture, toggle } = useSoundSwitch();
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
