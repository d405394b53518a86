import type { GamePackage, TableModule, TextTree } from "../contract";
import sharedFa from "./sharedTexts.fa";

interface GameTexts {
  fa: TextTree;
  en: () => Promise<{ default: TextTree }>;
}

/**
 * Builds a game's package; its texts are laid over those that every table shares. Nearly every
 * player starts in Persian, so English is fetched only when it is spoken.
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

/** The texts of both; where they share a key, the second one's. */
export function overlay(base: TextTree, own: TextTree): TextTree {
  const merged = { ...base };
  for (const [key, text] of Object.entries(own)) {
    const below = base[key];
    const bothNested = typeof below === "object" && typeof text === "object";
    merged[key] = bothNested ? overlay(below, text) : text;
  }
  return merged;
}

/** A table's sounds by their names: `place` has the key `sfx-place` and the file `sfx-place.wav`. */
export function soundFiles(...names: string[]): Record<string, string> {
  return Object.fromEntries(names.map((name) => [`sfx-${name}`, `sfx-${name}.wav`]));
}
