import type { Language } from "@/domain/settingsTypes";
import commonTexts from "./texts/common.fa";
import navigationTexts from "./texts/navigation.fa";
import { addTexts, hasText, type Texts, translation } from "./translation";

/**
 * What every screen shows, in the language nearly every player starts in. It comes with the
 * entry module, so that the first screen waits for no further download.
 */
export const START_TEXTS: Texts = { ...commonTexts, ...navigationTexts };

/** Fetches files of texts (`social`, `hubs/tttHub`) and resolves when their keys can be read. */
export async function loadTexts(...files: string[]): Promise<void> {
  for (const file of files) {
    if (!hasTextFile(file)) throw new Error(`There are no texts named ${file}`);
  }
  // Remembered before the wait, so that a change of language meanwhile brings these texts too.
  for (const file of files) wanted.add(file);
  const { language } = translation.get();
  await Promise.all(files.map((file) => addFile(file, language)));
}

/** A screen's module together with its texts: `lazy(withTexts(() => import("./Party"), "social"))`. */
export function withTexts<Module>(load: () => Promise<Module>, ...files: string[]) {
  return async (): Promise<Module> => {
    const [module] = await Promise.all([load(), loadTexts(...files)]);
    return module;
  };
}

/** Whether there is such a file of texts: a game's lesson comes with the game. */
export function hasTextFile(file: string): boolean {
  return pathOf(file, "fa") in loaders;
}

/** The text key that the server answered with, where it names a text that can be shown. */
export function safeLocaleKey(key: unknown, fallback: string): string {
  return typeof key === "string" && hasText(key) ? key : fallback;
}

/** Whether everything asked for so far is there in this language. */
export function textsComplete(language: Language): boolean {
  return [...wanted].every((file) => added.has(pathOf(file, language)));
}

/** Makes more files known, by their path from here. */
export function addTextFiles(files: TextFiles): void {
  Object.assign(loaders, files);
}

type TextFiles = Record<string, () => Promise<Texts>>;

/** Reads the texts of a game, which stand under a namespace of their own. */
export function loadGameTexts(
  namespace: string,
  texts: Record<Language, Texts | (() => Promise<Texts>)>,
): Promise<void> {
  const file = namespace + GAME_MARK;
  for (const [language, own] of Object.entries(texts)) {
    const load = typeof own === "function" ? own : async () => own;
    addTextFiles({ [pathOf(file, language as Language)]: load as () => Promise<Texts> });
  }
  return loadTexts(file);
}

/** Ends the name of a game's texts among those of files. */
const GAME_MARK = ":";

/** Fetches in this language whatever was asked for so far. One that cannot be had holds up no other. */
export async function completeTexts(language: Language): Promise<void> {
  const files = await Promise.allSettled([...wanted].map((file) => addFile(file, language)));
  const lost = files.find((file) => file.status === "rejected");
  if (lost) throw lost.reason;
}

const loaders: TextFiles = import.meta.glob<Texts>(
  ["./texts/*.fa.ts", "!./texts/common.fa.ts", "!./texts/navigation.fa.ts"],
  { import: "default" },
);

const wanted = new Set(["common", "navigation"]);
const added = new Set([pathOf("common", "fa"), pathOf("navigation", "fa")]);

async function addFile(file: string, language: Language): Promise<void> {
  const path = pathOf(file, language);
  if (added.has(path)) return;
  if (!(path in loaders)) addTextFiles((await import("./englishTexts")).englishTexts);
  const namespace = file.endsWith(GAME_MARK) ? file.slice(0, -GAME_MARK.length) : "";
  addTexts(language, await loaders[path]!(), namespace);
  added.add(path);
}

function pathOf(file: string, language: Language): string {
  return `./texts/${file}.${language}.ts`;
}
