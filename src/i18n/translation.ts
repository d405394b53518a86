import { numberFormat, pluralRules } from "@/core/format";
import { isMissing, missingValue } from "@/core/missingValue";
import { createStore } from "@/core/store";
import type { Language } from "@/domain/settingsTypes";
import { diceList } from "./diceList";

export interface Texts {
  readonly [key: string]: string | Texts;
}

/** The values for the placeholders, and these options: */
export interface TranslateOptions {
  /** Selects the plural form. */
  count?: number;
  /** The text is about its reader: prefers the key with the suffix `You`, if there is one. */
  you?: boolean;
  /** Returned if the key has no text. */
  defaultValue?: string;
  /** Returns the whole group of texts under the key. */
  returnObjects?: boolean;
  /** Leaves the placeholders in the text. */
  skipInterpolation?: boolean;
  [value: string]: unknown;
}

/** Returns the text of a key such as `settings.title`, or `hokm:trump` for a game's own texts. */
export interface Translate {
  (key: string, options: TranslateOptions & { returnObjects: true }): unknown;
  (key: string, options?: TranslateOptions): string;
}

export interface Translation {
  language: Language;
  dir: "rtl" | "ltr";
  t: Translate;
}

export const LANGUAGE_DIRECTIONS = { fa: "rtl", en: "ltr" } as const;

/** Replaced by a new object whenever texts may have changed, so that components render again. */
export const translation = createStore<Translation>(translationInto("fa"));

export const translate: Translate = (key: string, options?: TranslateOptions) =>
  translation.get().t(key, options);

export function setLanguage(language: Language): void {
  translation.set(translationInto(language));
}

/** Adds texts, under a namespace if they belong to a game. Existing texts aren't replaced. */
export function addTexts(language: Language, texts: Texts, namespace = ""): void {
  const id = `${language}:${namespace}`;
  catalogs.set(id, merged(catalogs.get(id) ?? {}, texts));
  cachedTexts.clear();
  if (!hasMissedTexts) return;
  hasMissedTexts = false;
  setLanguage(translation.get().language);
}

/** True if the key has a text in the current language or in English. False for groups of texts. */
export function hasText(key: string, { count }: { count?: number } = {}): boolean {
  return find(translation.get().language, key, { count }) !== undefined;
}

/**
 * Also falls back to Persian while texts are missing, because any language is better than a bare
 * key.
 */
export function allowAnyLanguage(allowed: boolean): void {
  anyLanguage = allowed;
}

const FALLBACK = "en";

/** Texts by language and namespace, such as `fa:hokm`. */
const catalogs = new Map<string, Texts>();

/** Cached lookups, because a board looks up the names of all its cells after each move. */
const cachedTexts = new Map<string, string>();

/** True if a lookup failed or fell back. Only then do new texts require a new render. */
let hasMissedTexts = false;

let anyLanguage = false;

/** Translates into this language, whichever is on screen. */
export function translationInto(language: Language): Translation {
  function t(key: string, options: TranslateOptions = {}): unknown {
    const text = textOf(language, key, options) ?? options.defaultValue ?? pathOf(key);
    if (typeof text !== "string" || options.skipInterpolation) return text;
    return fillIn(text, options, language);
  }
  return { language, dir: LANGUAGE_DIRECTIONS[language], t: t as Translate };
}

function textOf(
  language: Language,
  key: string,
  options: TranslateOptions,
): string | Texts | undefined {
  const { count, you, returnObjects } = options;
  if (returnObjects) return find(language, key, options);
  const form = count && pluralRules(language).select(count);
  const id = `${language} ${form} ${you === true} ${key}`;
  const known = cachedTexts.get(id);
  if (known !== undefined) return known;
  const missedBefore = hasMissedTexts;
  hasMissedTexts = false;
  const text = find(language, key, options);
  // Don't cache fallbacks: the missing text may still load.
  if (typeof text === "string" && !hasMissedTexts) cachedTexts.set(id, text);
  hasMissedTexts ||= missedBefore;
  return text;
}

function find(
  language: Language,
  key: string,
  { count, you, returnObjects }: TranslateOptions,
): string | Texts | undefined {
  const path = pathOf(key);
  const namespace = key.slice(0, -path.length - 1);
  const languages = anyLanguage ? ([language, FALLBACK, "fa"] as const) : [language, FALLBACK];
  for (const spoken of new Set(languages)) {
    if (spoken !== language) hasMissedTexts = true;
    const texts = catalogs.get(`${spoken}:${namespace}`);
    const endings = count === undefined ? [""] : [`_${pluralRules(spoken).select(count)}`, ""];
    // A text can have a form for zero, such as "No pieces".
    if (count === 0) endings.unshift("_zero");
    const forms = endings.map((ending) => path + ending);
    if (you) forms.unshift(...endings.map((ending) => `${path}You${ending}`));
    for (const form of forms) {
      const text = textAt(texts, form);
      if (typeof text === "string" || (text && returnObjects)) return text;
    }
  }
  hasMissedTexts = true;
  return undefined;
}

/** Removes the namespace. */
function pathOf(key: string): string {
  return key.slice(key.indexOf(":") + 1);
}

function textAt(texts: Texts | undefined, path: string): string | Texts | undefined {
  let found: string | Texts | undefined = texts;
  for (const part of path.split(".")) {
    found = typeof found === "object" && Object.hasOwn(found, part) ? found[part] : undefined;
  }
  return found;
}

/** Matches `{{name}}`, `{{roll.dice.0}}` and `{{count, number}}`. */
const PLACEHOLDER = /\{\{\s*([\w.]+)\s*(?:,\s*(\w+)\s*)?\}\}/g;

const FORMATS: Readonly<Record<string, (value: unknown, language: Language) => string>> = {
  number: (value, language) => numberFormat(language).format(value as number),
  diceList,
};

/** Doesn't escape values: React does, and code that creates HTML must do it itself. */
function fillIn(text: string, values: TranslateOptions, language: Language): string {
  return text.replace(PLACEHOLDER, (placeholder: string, path: string, format?: string) => {
    const value = path
      .split(".")
      .reduce<unknown>((inside, name) => (inside as TranslateOptions | undefined)?.[name], values);
    if (isMissing(value)) return missingValue(`${placeholder} in "${text}"`);
    const write = format && FORMATS[format];
    return write ? write(value, language) : String(value);
  });
}

function merged(held: Texts, added: Texts): Texts {
  const all: Record<string, string | Texts> = { ...added, ...held };
  for (const [key, texts] of Object.entries(added)) {
    const own = held[key];
    if (typeof own === "object" && typeof texts === "object") all[key] = merged(own, texts);
  }
  return all;
}
