import type { GamePackage, TextTree } from "../contract";
import { overlay } from "../table/gamePackage";

/** Texts that only the solo game needs. */
export interface AddedTexts {
  fa: TextTree;
  en: () => Promise<{ default: TextTree }>;
}

/**
 * Adapts the package of a game with matches for its solo game. `replaced` maps text keys to the
 * keys of the texts to show instead; a key can also name a whole group:
 *
 *     client: soloClient(game, { "ui.rules.body": "ui.solo.rules" }),
 *
 * `added` contains texts that matches don't need; they load with the solo game.
 */
export function soloClient(
  game: GamePackage,
  replaced: Record<string, string>,
  added?: AddedTexts,
): GamePackage {
  const { fa, en } = game.translations;
  const alone = (texts: typeof fa, more: () => Promise<TextTree>) => async () => {
    const own = typeof texts === "function" ? await texts() : texts;
    return withReplaced(overlay(own, await more()), replaced);
  };
  return {
    ...game,
    translations: {
      fa: alone(fa, async () => added?.fa ?? {}),
      en: alone(en, async () => (added ? (await added.en()).default : {})),
    },
  };
}

function withReplaced(texts: TextTree, replaced: Record<string, string>): TextTree {
  const changed = structuredClone(texts);
  for (const [key, source] of Object.entries(replaced)) {
    const dot = key.lastIndexOf(".");
    const group = entryAt(changed, key.slice(0, dot)) as TextTree;
    group[key.slice(dot + 1)] = entryAt(texts, source);
  }
  return changed;
}

function entryAt(texts: TextTree, key: string): string | TextTree {
  const names = key.split(".");
  return names.reduce<string | TextTree>((entry, name) => (entry as TextTree)[name]!, texts);
}
