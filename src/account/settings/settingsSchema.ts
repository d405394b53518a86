/*
 * Builds a settings schema from the default values and arranges definitions for display.
 * `definitionOf` derives a definition from the type of its default, `nestSettings` puts dependent
 * settings below their parents, and the key functions form the text keys. The built schema has the
 * same type as the server's, so these functions accept either.
 */
import type {
  SettingDefinition,
  SettingsGroup,
  SettingsSchema,
  SettingsSchemaGroup,
  SettingsValues,
  SettingValue,
} from "@/domain/settingsTypes";
import { DEFAULT_SETTINGS, LARGEST_VOLUME, SETTING_CHOICES } from "./settingsValues";

/** In display order. */
export const SETTINGS_GROUPS = Object.keys(DEFAULT_SETTINGS) as SettingsGroup[];

/** Used until the server's schema has loaded. */
export function defaultSettingsSchema(): SettingsSchema {
  return SETTINGS_GROUPS.map((group) => ({
    group,
    settings: Object.entries(DEFAULT_SETTINGS[group])
      .filter(([key]) => !OWN_SCREENS.includes(`${group}.${key}`))
      .map(([key, value]) => definitionOf(group, key, value)),
  }));
}

export interface NestedSetting {
  setting: SettingDefinition;
  /** The setting that must be on for this one to apply. */
  parent?: SettingDefinition;
  /** Directly follows its parent and is indented below it. */
  nested: boolean;
}

/** Returns the settings in display order, children after their parents. */
export function nestSettings(
  settings: readonly SettingDefinition[],
  all: readonly SettingDefinition[] = settings,
): NestedSetting[] {
  // A setting that names itself counts as having no parent, so that it can still be the parent of
  // others.
  const namedParent = ({ key, dependsOn }: SettingDefinition) =>
    dependsOn === key ? undefined : all.find((other) => other.key === dependsOn);
  // Allows one level only: a parent that has a parent itself doesn't count. If A depends on B and
  // B on A, both get undefined and stay at the top level, so neither disappears.
  const parentOf = (setting: SettingDefinition) => {
    const parent = namedParent(setting);
    return parent && !namedParent(parent) ? parent : undefined;
  };
  const listed = (parent?: SettingDefinition) =>
    parent !== undefined && settings.some(({ key }) => key === parent.key);

  // A setting whose parent is only in `all` stays at the top level but keeps `parent`. One whose
  // parent is in `settings` appears only below it.
  return settings
    .filter((setting) => !listed(parentOf(setting)))
    .flatMap((setting) => [
      { setting, parent: parentOf(setting), nested: false },
      ...settings
        .filter((child) => child !== setting && parentOf(child)?.key === setting.key)
        .map((child) => ({ setting: child, parent: setting, nested: true })),
    ]);
}

/** Splits a group into settings for the main page and for its own page. */
export function splitQuickSettings({ settings }: SettingsSchemaGroup) {
  return {
    home: settings.filter((setting) => setting.quick === true),
    section: settings.filter((setting) => setting.quick !== true),
  };
}

/** Returns the stored value or the default. */
export function settingValue(
  values: SettingsValues,
  group: string,
  definition: SettingDefinition,
): SettingValue {
  // `??` keeps a stored false or 0; only a missing or null value gives way to the default.
  return values[group]?.[definition.key] ?? definition.default;
}

export const settingLabelKey = (group: string, key: string) => `settings.${group}.${key}`;

export const settingDescriptionKey = (group: string, key: string) =>
  `settings.${group}.${key}Description`;

export const settingOptionKey = (group: string, key: string, value: string) =>
  `settings.${group}.options.${key}.${value}`;

const OWN_SCREENS = ["notifications.push", "notifications.reminders"];
const QUICK_GROUPS: readonly SettingsGroup[] = ["audio", "appearance"];
const DEPENDS_ON: Readonly<Record<string, string>> = { soundVolume: "sound", musicVolume: "music" };

/**
 * For example, `soundVolume` in `audio` with a number becomes a quick setting that depends on
 * `sound`, with a range from 0 to `LARGEST_VOLUME`.
 */
function definitionOf(group: SettingsGroup, key: string, value: SettingValue): SettingDefinition {
  return {
    key,
    default: value,
    ...(QUICK_GROUPS.includes(group) && { quick: true }),
    ...(DEPENDS_ON[key] && { dependsOn: DEPENDS_ON[key] }),
    ...kindOf(key, value),
  };
}

function kindOf(key: string, value: SettingValue) {
  if (typeof value === "boolean") return { type: "boolean" } as const;
  if (typeof value === "number") return { type: "range", min: 0, max: LARGEST_VOLUME } as const;
  // A text without listed choices offers only its default.
  return { type: "choice", choices: SETTING_CHOICES[key] ?? [value] } as const;
}
