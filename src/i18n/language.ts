import { systemClock } from "@/core/clock";
import { loadWithRetries } from "@/core/defer/lazyLoad";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { type Language, SUPPORTED_LANGUAGES } from "@/domain/settingsTypes";
import { loadMissingTexts, START_TEXTS, textsComplete } from "./texts";
import {
  addTexts,
  allowAnyLanguage,
  LANGUAGE_DIRECTIONS,
  setLanguage,
  translation,
} from "./translation";

function isLanguage(value: unknown): value is Language {
  return SUPPORTED_LANGUAGES.includes(value as Language);
}

/** Long enough for slow connections. Browsers wait forever for a stalled file. */
const PATIENCE_MS = 8000;

/**
 * Switches the language once its texts have loaded. Texts that fail to load, or take too long, are
 * shown in the other language until they arrive. Resolves to false if another language was chosen
 * meanwhile.
 */
export async function applyLanguage(language: Language): Promise<boolean> {
  chosen = language;
  let whole = true;
  while (whole && !textsComplete(language)) {
    whole = await Promise.race([
      loadMissingTexts(language).then(
        () => true,
        () => false,
      ),
      new Promise<false>((resolve) => systemClock.after(PATIENCE_MS, () => resolve(false))),
    ]);
    if (chosen !== language) return false;
  }
  allowAnyLanguage(!whole);
  markDocument(language);
  if (translation.get().language !== language) setLanguage(language);
  if (!whole) void completeLater(language);
  return true;
}

async function completeLater(language: Language): Promise<void> {
  await loadWithRetries(() => loadMissingTexts(language), systemClock);
  // Boards switch only when all texts have arrived, so notify them again.
  if (chosen === language) setLanguage(language);
}

/** The language that the player chose on this device, regardless of the address. */
export function storedLanguage(): Language {
  const locale = readRecord().appearance?.locale;
  return isLanguage(locale) ? locale : "fa";
}

/** The language to start in. The address can choose it (`?lang=`) only if none is stored yet. */
export function initialLanguage(search = globalThis.location?.search ?? ""): Language {
  const record = readRecord();
  if (isLanguage(record.appearance?.locale)) return record.appearance.locale;
  const requested = new URLSearchParams(search).get("lang");
  if (!isLanguage(requested)) return "fa";
  keepLanguage(requested);
  return requested;
}

/** Changes the language on this device only, not in the account. */
export function chooseLanguage(language: Language): void {
  keepLanguage(language);
  void applyLanguage(language);
}

function keepLanguage(locale: Language): void {
  const record = readRecord();
  const appearance = { ...record.appearance, locale };
  writeStoredJson(SETTINGS_KEY, { ...record, appearance });
}

const SETTINGS_KEY = "tarnivo.settings";

/** The most recently requested language. Texts of an earlier one may still be loading. */
let chosen: Language = "fa";

addTexts("fa", START_TEXTS);

/** Resolves when the first language's texts have loaded. The first screen waits for it. */
export const languageReady: Promise<boolean> = applyLanguage(initialLanguage());

function markDocument(language: Language): void {
  if (typeof document === "undefined") return;
  document.documentElement.lang = language;
  document.documentElement.dir = LANGUAGE_DIRECTIONS[language];
}

interface SettingsRecord {
  appearance?: { locale?: unknown };
}

function readRecord(): SettingsRecord {
  const record = readStoredJson<unknown>(SETTINGS_KEY, null);
  return typeof record === "object" && record !== null ? record : {};
}
