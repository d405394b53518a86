import type { GamePackage, TableModule, TextTree } from "../contract";
import sharedFa from "./sharedTexts.fa";

interface GameTexts {
  fa: TextTree;
  en: () => Promise<{ default: TextTree }>;
}

/**
 * Creates a game's package, and adds the texts that all tables share. English loads only when it is
 * used, because nearly all players start in Persian.
 */
export function defineGame(
  gameId: string,
  createModule: () => TableModule,
  { fa, en }: GameTexts,
): GamePackage {
  return {
    gameId,
    createModule,
    translations: {
      fa: overlay(sharedFa, fa),
      async en() {
        const [shared, own] = await Promise.all([import("./sharedTexts.en"), en()]);
        return overlay(shared.default, own.default);
      },
    },
  };
}

/** Merges two trees of texts. If both have a key, `own` wins. */
export function overlay(base: TextTree, own: TextTree): TextTree {
  const merged = { ...base };
  for (const [key, text] of Object.entries(own)) {
    const below = base[key];
    const bothNested = typeof below === "object" && typeof text === "object";
    merged[key] = bothNested ? overlay(below, text) : text;
  }
  return merged;
}

/** For example, `place` has the key `sfx-place` and the file `sfx-place.wav`. */
export function soundFiles(...names: string[]): Record<string, string> {
  return Object.fromEntries(names.map((name) => [`sfx-${name}`, `sfx-${name}.wav`]));
}
