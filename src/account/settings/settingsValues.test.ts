/*
 * Checks how stored values and a server schema become valid settings, and that each volume is
 * listed beneath its switch, by passing small hand-made inputs straight to the functions.
 */
import { expect, test } from "vitest";
import { defaultSettingsSchema, nestSettings } from "./settingsSchema";
import { DEFAULT_SETTINGS, defaultsFromSchema, normalizeSettings } from "./settingsValues";

// Covers text that holds a number, both ends of the range, and two inputs that must keep the
// default of 70.
test.each([
  ["55.6", 56],
  [140, 100],
  [-3, 0],
  ["loud", 70],
  [null, 70],
])("a stored volume of %j plays at %i", (stored, volume) => {
  expect(normalizeSettings({ audio: { soundVolume: stored } }).audio.soundVolume).toBe(volume);
});

test("replaces unknown values and wrong types by defaults", () => {
  // Holds only while "de" isn't among SUPPORTED_LANGUAGES; otherwise the locale would be kept.
  const stored = { appearance: { locale: "de", colour: "red" }, audio: "loud", extra: {} };
  expect(normalizeSettings(stored)).toEqual(DEFAULT_SETTINGS);
});

test("the server's schema can change a default, but not its type", () => {
  const volume = { key: "soundVolume", type: "range", default: 50 } as const;
  // The built-in default is a flag, so the text "yes" is passed over and true stays.
  const sound = { key: "sound", type: "boolean", default: "yes" } as const;
  const { audio } = defaultsFromSchema([{ group: "audio", settings: [volume, sound] }]);
  expect(audio).toMatchObject({ soundVolume: 50, sound: true });
});

test("sorts each volume below its switch", () => {
  const audio = defaultSettingsSchema().find(({ group }) => group === "audio")!;
  const rows = nestSettings([...audio.settings].reverse());
  expect(rows.map(({ setting, nested }) => (nested ? "- " : "") + setting.key)).toEqual([
    "botChatter",
    "haptics",
    "music",
    "- musicVolume",
    "sound",
    "- soundVolume",
  ]);
});
