import persianTexts from "virtual:texts/persian";
import startTexts from "virtual:texts/start.fa.ts";
import type { Language } from "@/domain/settingsTypes";
import { addTexts, hasText, type Texts, translation } from "./translation";

/**
 * What the first screens show, in the language nearly every player starts in. It comes with the
 * entry module, so that they wait for no further download.
 */
export const START_TEXTS = startTexts;

/**
 * Fetches texts and resolves when their keys can be read. `friends` stands for `friends.fa.ts` and for
 * all that comes with it, such as `invite.friends.fa.ts`.
 */
export async function loadTexts(...names: string[]): Promise<void> {
  for (const name of names) {
    if (!hasTextDownload(name)) throw new Error(`There are no texts named ${name}`);
  }
  // Remembered before the wait, so that a change of language meanwhile brings these texts too.
  for (const name of names) wanted.add(name);
  const { language } = translation.get();
  await Promise.all(names.map((name) => addDownload(name, language)));
}

/** A screen's module together with its texts: `lazy(withTexts(() => import("./Party"), "party"))`. */
export function withTexts<Module>(load: () => Promise<Module>, ...names: string[]) {
  return async (): Promise<Module> => {
    const [module] = await Promise.all([load(), loadTexts(...names)]);
    return module;
  };
}

/** Whether there are such texts: a game's lesson comes with the game. */
export function hasTextDownload(name: string): boolean {
  return `${name}.fa` in loaders;
}

/** The text key that the server answered with, where it names a text that can be shown. */
export function safeLocaleKey(key: unknown, fallback: string): string {
  return typeof key === "string" && hasText(key) ? key : fallback;
}

/** Whether everything asked for so far is there in this language. */
export function textsComplete(language: Language): boolean {
  return [...wanted].every((name) => added.has(`${name}.${language}`));
}

/** Makes more texts known: `party.fa` is the name of such a download. */
export function addTextLoaders(more: TextLoaders): void {
  Object.assign(loaders, more);
}

type TextLoaders = Record<string, () => Promise<{ default: Texts }>>;

/** Reads the texts of a game, which stand under a namespace of their own. */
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

/** Ends the name of a game's texts among those of screens. */
const GAME_MARK = ":";

/** Fetches in this language whatever was asked for so far. One that cannot be had holds up no other. */
export async function completeTexts(language: Language): Promise<void> {
  const downloads = await Promise.allSettled(
    [...wanted].map((name) => addDownload(name, language)),
  );
  const lost = downloads.find(({ status }) => status === "rejected");
  if (lost) throw (lost as PromiseRejectedResult).reason;
}

const loaders: TextLoaders = persianTexts;

const wanted = new Set(["start"]);
const added = new Set(["start.fa"]);

async function addDownload(name: string, language: Language): Promise<void> {
  const download = `${name}.${language}`;
  if (added.has(download)) return;
  if (!(download in loaders)) addTextLoaders((await import("virtual:texts/english")).default);
  const namespace = name.endsWith(GAME_MARK) ? name.slice(0, -GAME_MARK.length) : "";
  addTexts(language, (await loaders[download]!()).default, namespace);
  added.add(download);
}
