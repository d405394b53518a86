import type { GamePackage, TextTree } from "@/runtime/contract";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { DiceScoreSession, restartDiceScore } from "./session";

/** The table's own texts, but for the rules: a card alone has some of its own. */
function withSoloRules(texts: TextTree): TextTree {
  const ui = texts.ui as { solo: TextTree; rules: TextTree } & TextTree;
  return { ...texts, ui: { ...ui, rules: { ...ui.rules, body: ui.solo.rules! } } };
}

async function read(texts: GamePackage["translations"]["fa"]): Promise<TextTree> {
  return typeof texts === "function" ? texts() : texts;
}

const { fa, en } = game.translations;

const diceScoreSolo: SoloGame = {
  gameId: "dicescore",
  version: 1,
  client: {
    ...game,
    translations: {
      fa: async () => withSoloRules(await read(fa)),
      en: async () => withSoloRules(await read(en)),
    },
  },
  createSession: DiceScoreSession,
  restartSession: restartDiceScore,
  best: { order: "game" },
};

export default diceScoreSolo;
