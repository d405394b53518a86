import type { GamePackage, TableModule, TextTree } from "../contract";
import sharedEn from "./sharedTexts.en";
import sharedFa from "./sharedTexts.fa";

/** Builds a game's package; its texts are laid over those that every table shares. */
export function defineGame(
  gameId: string,
  createModule: () => TableModule,
  texts: GamePackage["translations"],
): GamePackage {
  return {
    gameId,
    createModule,
    translations: { fa: overlay(sharedFa, texts.fa), en: overlay(sharedEn, texts.en) },
  };
}

function overlay(base: TextTree, own: TextTree): TextTree {
  const merged = { ...base };
  for (const [key, text] of Object.entries(own)) {
    const below = base[key];
    const bothNested = typeof below === "object" && typeof text === "object";
    merged[key] = bothNested ? overlay(below, text) : text;
  }
  return merged;
}
