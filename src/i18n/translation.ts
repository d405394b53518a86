import { numberFormat, pluralRules } from "@/core/format";
import { isMissing, missingValue } from "@/core/missingValue";
import { createStore } from "@/core/store";
import type { Language } from "@/domain/settingsTypes";
import { diceList } from "./diceList";

/** A tree whose leaves are texts. */
export interface Texts {
  readonly [key: string]: string | Texts;
}

/** The values that the text names, and how it is wanted. */
export interface TranslateOptions {
  /** Chooses among the forms of a plural. */
  count?: number;
  /** The text is about whoever reads it: where it has a form `…You`, that one speaks to them. */
  you?: boolean;
  /** What to say where no such text is known. */
  defaultValue?: string;
  /** Answers all texts under the key. */
  returnObjects?: boolean;
  /** Leaves the placeholders in the text. */
  skipInterpolation?: boolean;
  [value: string]: unknown;
}

/** Says the text of a key: `settings.title`, or `hokm:trump` where a game has texts of its own. */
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

/** The language on screen; a new object whenever what it says may have changed. */
export const translation = createStore<Translation>(translationInto("fa"));

export const translate: Translate = (key: string, options?: TranslateOptions) =>
  translation.get().t(key, options);

export function setLanguage(language: Language): void {
  translation.set(translationInto(language));
}

/** Adds texts, for a game under its own namespace. Those that are there already stay. */
export function addTexts(language: Language, texts: Texts, namespace = ""): void {
  const id = `${language}:${namespace}`;
  catalogs.set(id, merged(catalogs.get(id) ?? {}, texts));
  found.clear();
  if (!missed) return;
  missed = false;
  setLanguage(translation.get().language);
}

/** Whether the key names a text, in the current language or in English; a group of texts is none. */
export function hasText(key: string, { count }: { count?: number } = {}): boolean {
  return find(translation.get().language, key, { count }) !== undefined;
}

/** While a file of texts is missing, any language is better than the name of a text. */
export function allowStandIns(allowed: boolean): void {
  standIns = allowed;
}

const FALLBACK = "en";

/** Language and namespace → texts. */
const catalogs = new Map<string, Texts>();

/** Texts that were asked for before: a board names all its cells at each move. */
const found = new Map<string, string>();

/** Whether a text was asked for in vain: only then is what arrives later worth drawing anew. */
let missed = false;

let standIns = false;

/** Speaks a language, whichever is on screen. */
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
  const known = found.get(id);
  if (known !== undefined) return known;
  const missedBefore = missed;
  missed = false;
  const text = find(language, key, options);
  // What stands in for a missing text gives way to it when it comes.
  if (typeof text === "string" && !missed) found.set(id, text);
  missed ||= missedBefore;
  return text;
}

function find(
  language: Language,
  key: string,
  { count, you, returnObjects }: TranslateOptions,
): string | Texts | undefined {
  const path = pathOf(key);
  const namespace = key.slice(0, -path.length - 1);
  const languages = standIns ? ([language, FALLBACK, "fa"] as const) : [language, FALLBACK];
  for (const spoken of new Set(languages)) {
    if (spoken !== language) missed = true;
    const texts = catalogs.get(`${spoken}:${namespace}`);
    const endings = count === undefined ? [""] : [`_${pluralRules(spoken).select(count)}`, ""];
    // "No pieces": what counts from nothing may say so.
    if (count === 0) endings.unshift("_zero");
    const forms = endings.map((ending) => path + ending);
    if (you) forms.unshift(...endings.map((ending) => `${path}You${ending}`));
    for (const form of forms) {
      const text = textAt(texts, form);
      if (typeof text === "string" || (text && returnObjects)) return text;
    }
  }
  missed = true;
  return undefined;
}

/** The key without its namespace. */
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

/** `{{name}}`, `{{roll.dice.0}}` and `{{count, number}}`. */
const PLACEHOLDER = /\{\{\s*([\w.]+)\s*(?:,\s*(\w+)\s*)?\}\}/g;

const FORMATS: Readonly<Record<string, (value: unknown, language: Language) => string>> = {
  number: (value, language) => numberFormat(language).format(value as number),
  diceList,
};

/** Values go in as they are: React escapes what it renders, and whoever builds markup does so there. */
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
