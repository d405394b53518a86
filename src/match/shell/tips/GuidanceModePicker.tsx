/*
 * Shows the guidance setting as a select field. It reads and writes the shared settings directly
 * and keeps no copy of the choice.
 */
import { useOptionalSettings } from "@/account/settings/useSettings";
import { GUIDANCE_CHOICES } from "@/domain/settingsTypes";
import { useTranslation } from "@/i18n/useTranslation";
import { SelectField } from "@/ui/controls/SelectField";

/** Lets the player choose how games show tips. */
export function GuidanceModePicker() {
  const { t } = useTranslation();
  const state = useOptionalSettings();
  // Without settings there is nothing to read or save, so no field appears.
  if (!state) return null;
  // Each mode needs a text under both key prefixes below. The field is locked while a change is
  // being saved.
  return (
    <SelectField
      label={t("settings.appearance.guidance")}
      value={state.settings.appearance.guidance}
      disabled={state.saving}
      options={GUIDANCE_CHOICES.map((mode) => ({
        value: mode,
        label: t(`settings.appearance.options.guidance.${mode}`),
        description: t(`match.guidance.modes.${mode}`),
      }))}
      onChange={(guidance) => void state.update({ appearance: { guidance } })}
    />
  );
}
