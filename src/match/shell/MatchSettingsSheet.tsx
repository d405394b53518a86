/*
 * Shows the audio settings and the guidance picker in a sheet during a match. The values come from
 * the settings context, and each change of a switch or the slider goes straight back through its
 * update function as a patch with one audio field. Nothing is kept locally, so the controls show a
 * new value only once the context supplies it. While a save is running the switches are busy, and
 * the focus is looked after by a hook that watches the container of the rows.
 */
import { type ReactNode, useRef } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { Slider } from "@/ui/controls/Slider";
import { Toggle } from "@/ui/controls/Toggle";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { Sheet } from "@/ui/overlays/Sheet";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import { CardList } from "@/ui/surfaces/CardList";
import { GuidanceModePicker } from "./tips/GuidanceModePicker";

interface MatchSettingsSheetProps {
  open: boolean;
  onClose: () => void;
  /** Whether there are bots at the table that send messages. */
  botChatter?: boolean;
}

export function MatchSettingsSheet({ open, onClose, botChatter = false }: MatchSettingsSheetProps) {
  const { t } = useTranslation();
  const { settings, saving, update } = useSettings();
  const { audio } = settings;
  const rows = useRef<HTMLDivElement>(null);
  // The container needs its tabIndex of -1 for this: it takes the focus while saving, without
  // becoming a stop for the Tab key.
  useFocusWhileBusy(saving, rows);

  // The key serves three purposes: it picks the text under match.settings, the audio field to read
  // and the field to write. A new switch therefore needs a text and a boolean audio field of the
  // same name.
  function toggle(key: "sound" | "haptics" | "botChatter"): ReactNode {
    const label = t(`match.settings.${key}`);
    return (
      <SettingRow
        label={label}
        control={
          <Toggle
            label={label}
            checked={audio[key]}
            busy={saving}
            onChange={(on) => void update({ audio: { [key]: on } })}
          />
        }
      />
    );
  }

  const volume = t("match.settings.volume");
  return (
    <Sheet open={open} title={t("match.settings.title")} onClose={onClose}>
      <div
        ref={rows}
        tabIndex={-1}
        className="flex flex-col gap-ds-panel outline-none"
        data-testid="match-settings"
      >
        <CardList>
          {toggle("sound")}
          <SettingRow
            label={volume}
            control={
              <Slider
                label={volume}
                value={audio.soundVolume}
                disabled={!audio.sound}
                className="w-40"
                onChange={(soundVolume) => void update({ audio: { soundVolume } })}
              />
            }
          />
          {toggle("haptics")}
          {botChatter && toggle("botChatter")}
        </CardList>
        <GuidanceModePicker />
      </div>
    </Sheet>
  );
}
