/*
 * Renders four optional profile selects in two groups, public ones first and private ones second.
 * The form lives in the parent: a choice goes out through `change` and comes back as a new `form`.
 * An empty string stands for no choice in all four.
 */
import "./edit.css";
import { useGameCards } from "@/catalog/online/useGames";
import { serverNow } from "@/core/connection/serverTime";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { provinces } from "@/social/profile/provinces";
import { SelectField } from "@/ui/controls/SelectField";
import { birthYears, type ProfileField, type ProfileForm } from "./profileForm";

interface MoreFieldsProps {
  form: ProfileForm;
  change: (field: ProfileField) => (text: string) => void;
  disabled: boolean;
}

/** Difference between the Gregorian and the Persian year. */
const PERSIAN_YEARS_LATER = 621;

/** Optional fields, some of them private. */
export function MoreFields({ form, change, disabled }: MoreFieldsProps) {
  const { t, language } = useTranslation();
  // Used for years, which must not get a thousands separator: 1990, not 1,990.
  const { format } = useNumberFormat({ useGrouping: false });
  const { cards } = useGameCards();
  const none = (label: string) => ({ value: "", label: t(label) });
  // Changes the label only; the option's value stays Gregorian. In Persian, 1990 is shown as 1990
  // - 621 = 1369, but "1990" is what goes into the form, so switching the language doesn't alter
  // the stored year.
  const calendarYear = (year: number) => (language === "fa" ? year - PERSIAN_YEARS_LATER : year);
  // The year comes from `serverNow` instead of a bare `new Date()`, and getFullYear reads it in
  // the device's time zone. It is what the list of birth years is built from.
  const thisYear = new Date(serverNow()).getFullYear();
  // Bundles the props that the selects share, so label, value and handler come from the same field
  // name and can't get mixed up.
  const field = (name: ProfileField) => ({
    label: t(`profile.${name}`),
    value: form[name],
    onChange: change(name),
    disabled,
  });
  return (
    <div className="flex flex-col gap-ds-row">
      <p className="text-ds-muted text-ds-sm">{t("profile.optionalPublicNote")}</p>
      <div className="profile-edit__fields">
        <SelectField
          {...field("province")}
          options={[
            none("profile.notSet"),
            ...provinces.map(({ slug, [language]: label }) => ({ value: slug, label })),
          ]}
        />
        <SelectField
          {...field("favoriteGame")}
          options={[
            none("profile.notSet"),
            ...cards.map(({ id, title }) => ({ value: id, label: title })),
          ]}
        />
      </div>
      <p className="text-ds-muted text-ds-sm">{t("profile.privateNote")}</p>
      <div className="profile-edit__fields">
        <SelectField
          {...field("gender")}
          options={[
            none("profile.preferNot"),
            { value: "male", label: t("profile.genderMale") },
            { value: "female", label: t("profile.genderFemale") },
          ]}
        />
        <SelectField
          {...field("birthYear")}
          options={[
            none("profile.notSet"),
            ...birthYears(thisYear).map((year) => ({
              value: String(year),
              label: format(calendarYear(year)),
            })),
          ]}
        />
      </div>
    </div>
  );
}
