// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { deviceLoaders, gameLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { addTexts, setLanguage, translate } from "@/i18n/translation";
import type { GamePackage, TableLocale } from "@/runtime/contract";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameState } from "@/runtime/rules/state";
import { viewFor } from "@/runtime/rules/views";
import type { BoardModule } from "@/runtime/table/boardModule";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { openRandomGame } from "./testRandomGame";

/*
 * A table may call its own player "You". Texts with a verb or possessive in the third person then
 * need a second form, whose key ends in `You`. A single game, in many more positions:
 *
 *   POSITIONS=5000 npx vitest run --project unit ownMoves -t hokm
 */

const POSITIONS = Number(process.env.POSITIONS ?? 40);

/**
 * The player's name is Sara. These patterns match sentences that are only right for other players.
 */
const SAID_TO_OTHERS: Record<TableLocale, RegExp> = {
  fa: /Sara\u2069?(?: [^؛:.!]*)? (?:می‌\S+د|کرد|گذاشت|زد|برد|رفت|آمد|ریخت|آورد|داد|کشید|گرفت|برداشت|خرید|گفت|بست|ساخت|انداخت|ماند|شد|است|دارد|ندارد|نداشت|کشیده|داده|بسته)(?=$|[؛:.!،]| و )/,
  en: /Sara\u2069?(?:['’]s| \w+s)\b|[a-z] \u2068?Sara/,
};

it.each(Object.keys(gameLoaders).filter((gameId) => deviceLoaders[gameId]))(
  "%s speaks to its player",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const { default: entry } = await gameLoaders[gameId]!();
    for (const language of ["fa", "en"] as const) {
      const texts = entry.translations[language];
      addTexts(language, typeof texts === "function" ? await texts() : texts, gameId);
      setLanguage(language);
      const said = await textsOfGames(entry, rules, language);
      expect(said.size).toBeGreaterThan(10);
      expect([...said].filter((text) => SAID_TO_OTHERS[language].test(text))).toEqual([]);
    }
  },
);

/** All texts that Sara's table shows during random games. */
async function textsOfGames(
  { gameId, createModule }: GamePackage,
  rules: GameRules,
  locale: TableLocale,
): Promise<Set<string>> {
  const said = new Set<string>();
  const seats = Math.max(...DEVICE_PROFILES[gameId]!.botSeatCounts);
  const names = ["Sara", "Omid", "Nora", "Kian"];
  const players = names.slice(0, seats).map((name, seat) => ({ id: seat + 1, name, seat }));
  for (let seed = 1, positions = 0; positions < POSITIONS; seed++) {
    const module = createModule() as BoardModule<GameState, never>;
    const { table, scene, host, deliver } = await mountWithoutEngine(module, {
      locale,
      me: { gameId, players },
      t(key, options) {
        const text = key === "ui.you" ? "Sara" : translate(`${gameId}:${key}`, options);
        said.add(text);
        return text;
      },
    });
    Object.assign(scene, { whenSettled: async () => true });
    const game = openRandomGame(rules, seats, seed);
    for (let isOver = false; !isOver && positions < POSITIONS; positions++) {
      const state = viewFor(rules, game.table.snapshot().state, 1);
      deliver(state, { seq: positions });
      const around = table.presentation();
      for (const part of ["seats", "status", "lastMove", "outcome"] as const) around[part]?.(state);
      // Some texts appear only after the move's animation.
      await new Promise(setImmediate);
      isOver = game.table.isFinished();
      if (!isOver) game.step();
    }
    table.unmount();
    host.container.remove();
  }
  return said;
}
