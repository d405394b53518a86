import persianTexts from "virtual:texts/persian";
import startTexts from "virtual:texts/start.fa.ts";
import type { Language } from "@/domain/settingsTypes";
import { addTexts, hasText, type Texts, translation } from "./translation";

/**
 * Texts of the first screens in Persian, the default language. They are part of the entry module,
 * so that these screens need no further download.
 */
export const START_TEXTS = startTexts;

/**
 * Loads texts, and resolves when they can be used. `friends` loads `friends.fa.ts` and all files of
 * the same download, such as `invite.friends.fa.ts`.
 */
export async function loadTexts(...names: string[]): Promise<void> {
  for (const name of names) {
    if (!hasTextDownload(name)) throw new Error(`There are no texts named ${name}`);
  }
  // Added before loading, so that a change of language in the meantime loads them too.
  for (const name of names) requested.add(name);
  const { language } = translation.get();
  await Promise.all(names.map((name) => addDownload(name, language)));
}

/**
 * Loads a screen's module together with its texts: `lazy(withTexts(() => import("./Party"),
 * "party"))`.
 */
export function withTexts<Module>(load: () => Promise<Module>, ...names: string[]) {
  return async (): Promise<Module> => {
    const [module] = await Promise.all([load(), loadTexts(...names)]);
    return module;
  };
}

/** False for the lessons of games that bring their own. */
export function hasTextDownload(name: string): boolean {
  return `${name}.fa` in loaders;
}

/** Returns the text key from a server's response if such a text exists. */
export function safeLocaleKey(key: unknown, fallback: string): string {
  return typeof key === "string" && hasText(key) ? key : fallback;
}

/** True if all texts requested so far have loaded in this language. */
export function textsComplete(language: Language): boolean {
  return [...requested].every((name) => loaded.has(`${name}.${language}`));
}

/** Registers more downloads, by names such as `party.fa`. */
export function addTextLoaders(more: TextLoaders): void {
  Object.assign(loaders, more);
}

type TextLoaders = Record<string, () => Promise<{ default: Texts }>>;

/** Loads the texts of a game. Its keys have the game's namespace. */
export function loadGameTexts(
  namespace: string,
  texts: Record<Language, Texts | (() => Promise<Texts>)>,
): Promise<void> {
  const name = namespace + GAME_MARK;
  for (const [language, own] of Object.entries(texts)) {
    const load = async () => ({ default: typeof own === "function" ? await own() : own });
    addTextLoaders({ [`${name}.${language}`]: load as TextLoaders[string] });
  }
  return loadTexts(name);
}

/** Marks download names of games, so that they can't collide with those of screens. */
const GAME_MARK = ":";

/**
 * Loads all texts requested so far in this language. If one fails, the others still load, and then
 * it rejects.
 */
export async function loadMissingTexts(language: Language): Promise<void> {
  const downloads = await Promise.allSettled(
    [...requested].map((name) => addDownload(name, language)),
  );
  const lost = downloads.find(({ status }) => status === "rejected");
  if (lost) throw (lost as PromiseRejectedResult).reason;
}

const loaders: TextLoaders = persianTexts;

const requested = new Set(["start"]);
const loaded = new Set(["start.fa"]);

async function addDownload(name: string, language: Language): Promise<void> {
  const download = `${name}.${language}`;
  if (loaded.has(download)) return;
  if (!(download in loaders)) addTextLoaders((await import("virtual:texts/english")).default);
  const namespace = name.endsWith(GAME_MARK) ? name.slice(0, -GAME_MARK.length) : "";
  addTexts(language, (await loaders[download]!()).default, namespace);
  loaded.add(download);
}
