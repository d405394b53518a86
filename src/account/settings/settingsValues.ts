/*
 * Turns settings of unknown shape into usable values, with two degrees of strictness. The strict
 * path walks a complete set of defaults and picks a value for each known key, so the result has
 * the shape of the defaults. The lenient path drops only what isn't a flag, number or text, so
 * unknown keys survive being stored and sent back. Patches are merged over such values, and error
 * answers are reduced to one text key.
 */
import {
  type Check,
  either,
  fields,
  isFlag,
  isNumber,
  isText,
  matching,
  oneOf,
} from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, or, type Reader, recordReader, valuesOf } from "@/core/reading";
import {
  GUIDANCE_CHOICES,
  type SettingDefinition,
  type Settings,
  type SettingsPatch,
  type SettingsSchema,
  type SettingsValues,
  type SettingValue,
  SUPPORTED_LANGUAGES,
} from "@/domain/settingsTypes";

/**
 * Also decides which groups and keys exist, and the type of each default selects how a stored
 * value is read.
 */
export const DEFAULT_SETTINGS: Settings = {
  appearance: { locale: "fa", guidance: "auto" },
  audio: {
    sound: true,
    soundVolume: 70,
    music: false,
    musicVolume: 40,
    haptics: true,
    botChatter: true,
  },
  notifications: {
    friend: true,
    party: true,
    alliance: true,
    platform: true,
    chat: true,
    reminders: false,
    push: true,
  },
  privacy: { allowLiveSpectating: true },
  account: { protectionReminder: true },
};

/** Allowed values of text settings. */
export const SETTING_CHOICES: Readonly<Record<string, readonly string[]>> = {
  locale: SUPPORTED_LANGUAGES,
  guidance: GUIDANCE_CHOICES,
};

export const LARGEST_VOLUME = 100;

/** Returns valid settings with exactly the known keys. */
export function normalizeSettings(raw: unknown, defaults: Settings = DEFAULT_SETTINGS): Settings {
  const groups = fieldsOf(raw);
  return mapSettings(defaults, (group, key, fallback) => {
    const value = fieldsOf(groups[group])[key];
    if (isFlag(fallback)) return or(isFlag, fallback)(value);
    if (isNumber(fallback)) return readVolume(value, fallback);
    // A text key without an entry in SETTING_CHOICES has no allowed values, so it stays at its
    // fallback.
    return or(oneOf(...(SETTING_CHOICES[key] ?? [])), fallback)(value);
  });
}

const isValue = either(isFlag, isNumber, isText);

/** Checks only the essential fields, to keep the first download small. */
const isDefinition: Check<SettingDefinition> = fields({
  key: isText,
  type: oneOf("boolean", "range", "choice"),
  default: isValue,
});

/** Leaves out settings of types that only newer versions can show. */
export const readSettingsSchema: Reader<SettingsSchema> = itemsOf(
  recordReader({ group: or(isText, ""), settings: itemsOf(or(isDefinition, null)) }),
);

/** The built-in defaults, overridden by those of the server's schema. */
export function defaultsFromSchema(schema: SettingsSchema): Settings {
  return mapSettings(DEFAULT_SETTINGS, (group, key, fallback) => {
    const settings = schema.find((entry) => entry.group === group)?.settings;
    const given = settings?.find((setting) => setting.key === key)?.default;
    // A missing group or key gives undefined, whose type matches no fallback, so `given` is set
    // whenever it is returned.
    return typeof given === typeof fallback ? given! : fallback;
  });
}

/** Keeps all plausible values, including settings that only newer versions know. */
export const sanitizeSettingValues: Reader<SettingsValues> = valuesOf((group) =>
  isRecord(group) ? readValues(group) : null,
);

const readValues = valuesOf(or(isValue, null));

export function mergeSettingsPatch(values: SettingsValues, patch: SettingsPatch): SettingsValues {
  const merged = { ...values };
  for (const [group, changes] of Object.entries(patch)) {
    // Skips empty groups, which would otherwise add an empty entry to the result. Changed groups
    // are copied, so `values` stays untouched.
    if (changes && Object.keys(changes).length > 0)
      merged[group] = { ...merged[group], ...changes };
  }
  return merged;
}

/** Returns the text key of an error: of the first field, or of the whole answer. */
export function settingsErrorKey(data: unknown): string {
  const { errors, message } = fieldsOf(data);
  const [field] = Object.values(fieldsOf(errors));
  const isKey = matching(/^settings\./);
  // Only the first field is tried; if its text doesn't start with "settings.", `message` is next.
  return (
    [Array.isArray(field) ? field[0] : field, message].find(isKey) ?? "settings.errors.generic"
  );
}

function mapSettings(
  settings: Settings,
  change: (group: string, key: string, value: SettingValue) => SettingValue,
): Settings {
  const groups = Object.entries(settings).map(([group, values]) => [
    group,
    Object.fromEntries(
      Object.entries(values as Record<string, SettingValue>).map(([key, value]) => [
        key,
        change(group, key, value),
      ]),
    ),
  ]);
  return Object.fromEntries(groups);
}

function readVolume(value: unknown, fallback: number): number {
  // Tested before converting, because Number(null) is 0 and would mute the sound.
  if (!isValue(value)) return fallback;
  const volume = Number(value);
  if (!Number.isFinite(volume)) return fallback;
  // "55.6" gives 56, 140 gives 100 and -3 gives 0.
  return Math.min(LARGEST_VOLUME, Math.max(0, Math.round(volume)));
}
