/*
 * Renders one group of the settings schema as a card list, with a control for each setting that
 * fits its type. Values come from the shared settings state and changes go back through
 * `useSettingChange`, so the rows keep no copy of a value. The block decides which rows exist,
 * where the emblem goes and which rows are idle; the row component handles texts, saving and
 * focus.
 */
import "./settings.css";
import { type ReactNode, useId, useRef, useState } from "react";
import {
  nestSettings,
  settingDescriptionKey,
  settingLabelKey,
  settingOptionKey,
  settingValue,
} from "@/account/settings/settingsSchema";
import { useSettings } from "@/account/settings/useSettings";
import type { SettingDefinition, SettingsSchemaGroup, SettingValue } from "@/domain/settingsTypes";
import { hasText } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Slider } from "@/ui/controls/Slider";
import { Toggle } from "@/ui/controls/Toggle";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import { CardList } from "@/ui/surfaces/CardList";
import { Illustration } from "@/ui/surfaces/Illustration";
import { groupLook, groupName } from "./settingsSections";
import { useSettingChange } from "./useSettingChange";

interface SettingsGroupBlockProps {
  group: SettingsSchemaGroup;
  /** The settings of the group to show. */
  list: readonly SettingDefinition[];
  /** Shows the group's title if it has more than one row. */
  titled?: boolean;
}

/** A group of settings, each saved when it is changed. */
export function SettingsGroupBlock({ group, list, titled = false }: SettingsGroupBlockProps) {
  const { t } = useTranslation();
  const { values } = useSettings();
  const headingId = useId();
  const rows = nestSettings(list, group.settings);
  // Has to stay below the hooks, which must run in the same order on each render. It lets callers
  // pass groups with nothing to show without leaving an empty section.
  if (rows.length === 0) return null;
  const { icon, artwork } = groupLook(group.group);
  const emblem = artwork && <Illustration name={artwork} icon={icon} size="badge" />;
  // With two rows a titled group gets a heading that carries the emblem. With one row the heading
  // is dropped and the emblem moves to the row itself. Without `titled` neither appears.
  const headed = titled && rows.length > 1;
  return (
    <section aria-labelledby={headed ? headingId : undefined} className="ds-page-section">
      {headed && (
        <GroupHeading id={headingId} icon={emblem}>
          {groupName(group.group, t)}
        </GroupHeading>
      )}
      <CardList>
        {rows.map(({ setting, parent, nested }) => (
          <SchemaSettingRow
            key={setting.key}
            group={group.group}
            setting={setting}
            value={settingValue(values, group.group, setting)}
            idle={parent !== undefined && settingValue(values, group.group, parent) === false}
            nested={nested}
            icon={titled && !headed ? emblem : undefined}
          />
        ))}
      </CardList>
    </section>
  );
}

interface SchemaSettingRowProps {
  group: string;
  setting: SettingDefinition;
  /**
   * Comes from the shared state on each render, not from the control.
   */
  value: SettingValue;
  /** The parent setting is off. */
  idle: boolean;
  nested: boolean;
  icon?: ReactNode;
}

/**
 * A row is idle only when its parent's value is exactly false. It then stays visible but disabled,
 * so switching the parent doesn't move the rows below.
 */
function SchemaSettingRow({ group, setting, value, idle, nested, icon }: SchemaSettingRowProps) {
  const { t } = useTranslation();
  const change = useSettingChange();
  const { saving } = useSettings();
  // Only the changed switch waits for its answer; the others stay usable on slow connections.
  const [sent, setSent] = useState(false);
  // `saving` is shared by all rows, so alone it would also block rows that the player didn't
  // touch. `sent` narrows it to the row whose own change is under way.
  const busy = sent && saving;
  // The row's element has a tabIndex of -1, so code can focus it while the control is disabled,
  // but the Tab key skips it.
  const row = useRef<HTMLDivElement>(null);
  useFocusWhileBusy(busy, row);
  // Falls back both when the key has no text and when its text is empty. A setting "fast" without
  // a label is shown as "fast"; a missing description becomes an empty string.
  const textOf = (key: string, fallback: string) => (hasText(key) && t(key)) || fallback;
  const { key, type, choices = [] } = setting;
  const label = textOf(settingLabelKey(group, key), key);
  const save = async (next: SettingValue) => {
    setSent(true);
    await change(group, key, next);
    setSent(false);
  };

  // Holds functions rather than elements, so only the control for this setting's type is built.
  // The entry is called at once, so a new setting type needs its own entry here.
  const control = {
    boolean: () => (
      <Toggle label={label} checked={value === true} disabled={idle || busy} onChange={save} />
    ),
    // Not disabled while its change is being saved, unlike the toggle. A value that isn't a number
    // is replaced by the setting's default.
    range: () => (
      <Slider
        label={label}
        value={Number(typeof value === "number" ? value : setting.default)}
        min={setting.min}
        max={setting.max}
        disabled={idle}
        onChange={save}
      />
    ),
    // The value is turned into a string because the options are compared as strings. Three choices
    // keep the normal layout; a fourth adds the class for many choices.
    choice: () => (
      <SegmentedControl
        size="sm"
        label={label}
        tone={groupLook(group).tone}
        value={String(value)}
        options={choices.map((choice) => ({
          value: choice,
          label: textOf(settingOptionKey(group, key, choice), choice),
        }))}
        disabled={idle}
        busy={busy}
        className={choices.length > 3 ? "settings-many-choices" : undefined}
        onChange={save}
      />
    ),
  }[type]();

  return (
    <div ref={row} tabIndex={-1} className="outline-none">
      <SettingRow
        icon={icon}
        iconSurface="none"
        label={label}
        description={textOf(settingDescriptionKey(group, key), "")}
        control={control}
        disabled={idle}
        className={joinClasses(
          type !== "boolean" && "settings-wide-row",
          nested && "settings-nested-row",
        )}
      />
    </div>
  );
}
