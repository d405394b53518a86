import type {
  SettingDefinition,
  SettingsGroup,
  SettingsSchema,
  SettingsSchemaGroup,
  SettingsValues,
  SettingValue,
} from "@/domain/settingsTypes";
import { DEFAULT_SETTINGS, LARGEST_VOLUME, SETTING_CHOICES } from "./settingsValues";

/** The groups in the order of the settings screen. */
export const SETTINGS_GROUPS = Object.keys(DEFAULT_SETTINGS) as SettingsGroup[];

/** What the settings screen offers while no schema of the server is known. */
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
  /** The switch that this setting belongs under. */
  parent?: SettingDefinition;
  /** It directly follows its parent, and is shown as part of it. */
  nested: boolean;
}

/** The settings in order, each followed by those that belong under it. */
export function nestSettings(
  settings: readonly SettingDefinition[],
  all: readonly SettingDefinition[] = settings,
): NestedSetting[] {
  const namedParent = ({ key, dependsOn }: SettingDefinition) =>
    dependsOn === key ? undefined : all.find((other) => other.key === dependsOn);
  const parentOf = (setting: SettingDefinition) => {
    const parent = namedParent(setting);
    return parent && !namedParent(parent) ? parent : undefined;
  };
  const listed = (parent?: SettingDefinition) =>
    parent !== undefined && settings.some(({ key }) => key === parent.key);

  return settings
    .filter((setting) => !listed(parentOf(setting)))
    .flatMap((setting) => [
      { setting, parent: parentOf(setting), nested: false },
      ...settings
        .filter((child) => child !== setting && parentOf(child)?.key === setting.key)
        .map((child) => ({ setting: child, parent: setting, nested: true })),
    ]);
}

/** Parts a group into what the first page of the settings shows and what its own page shows. */
export function splitQuickSettings({ settings }: SettingsSchemaGroup) {
  return {
    home: settings.filter((setting) => setting.quick === true),
    section: settings.filter((setting) => setting.quick !== true),
  };
}

/** The stored value of a setting, else its default. */
export function settingValue(
  values: SettingsValues,
  group: string,
  definition: SettingDefinition,
): SettingValue {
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
  return { type: "choice", choices: SETTING_CHOICES[key] ?? [value] } as const;
}
