import { systemClock } from "@/core/clock";
import { loadAtLast } from "@/core/defer/lazyLoad";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { type Language, SUPPORTED_LANGUAGES } from "@/domain/settingsTypes";
import { completeTexts, START_TEXTS, textsComplete } from "./texts";
import {
  addTexts,
  allowStandIns,
  LANGUAGE_DIRECTIONS,
  setLanguage,
  translation,
} from "./translation";

function isLanguage(value: unknown): value is Language {
  return SUPPORTED_LANGUAGES.includes(value as Language);
}

/**
 * Shows the application in a language, once its texts are there: at once when they already are. For
 * those that cannot be had, the other language stands in until they can. Answers false when another
 * language was chosen meanwhile.
 */
export async function applyLanguage(language: Language): Promise<boolean> {
  chosen = language;
  let whole = true;
  while (whole && !textsComplete(language)) {
    whole = await completeTexts(language).then(
      () => true,
      () => false,
    );
    if (chosen !== language) return false;
  }
  allowStandIns(!whole);
  markDocument(language);
  if (translation.get().language !== language) setLanguage(language);
  if (!whole) void completeLater(language);
  return true;
}

async function completeLater(language: Language): Promise<void> {
  await loadAtLast(() => completeTexts(language), systemClock);
  // For boards, which keep their old language until all texts of the new one are there.
  if (chosen === language) setLanguage(language);
}

/** The language the player chose on this device, whatever the page's address asks for. */
export function storedLanguage(): Language {
  const locale = readRecord().appearance?.locale;
  return isLanguage(locale) ? locale : "fa";
}

/** The language to start in. One asked for by the address is kept only where none was chosen yet. */
export function initialLanguage(search = globalThis.location?.search ?? ""): Language {
  const record = readRecord();
  if (isLanguage(record.appearance?.locale)) return record.appearance.locale;
  const asked = new URLSearchParams(search).get("lang");
  if (!isLanguage(asked)) return "fa";
  keepLanguage(asked);
  return asked;
}

/** Changes the language of this device alone, whoever is signed in. */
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

/** The language asked for last; an earlier one whose texts arrive late is dropped. */
let chosen: Language = "fa";

addTexts("fa", START_TEXTS);

/** Resolves when the texts of the first language are there; the first screen waits for it. */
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
