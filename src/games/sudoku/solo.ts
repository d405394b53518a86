import type { GamePackage, TextTree } from "@/runtime/contract";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createDailySudoku, createSudokuSoloSession, restartSudokuSolo } from "./session";

/** The table's own texts, but for those that speak of a rival. */
function withSoloTexts(texts: TextTree): TextTree {
  const ui = texts.ui as { solo: TextTree } & TextTree;
  const { rules, play, complete, wrong } = ui.solo;
  const own = { rules, yourTurn: play, standings: complete, wrong } as TextTree;
  return { ...texts, ui: { ...ui, ...own } };
}

async function read(texts: GamePackage["translations"]["fa"]): Promise<TextTree> {
  return typeof texts === "function" ? texts() : texts;
}

const { fa, en } = game.translations;

const sudokuSolo: SoloGame = {
  gameId: "sudoku",
  version: 1,
  client: {
    ...game,
    translations: {
      fa: async () => withSoloTexts(await read(fa)),
      en: async () => withSoloTexts(await read(en)),
    },
  },
  createSession: (saved) => createSudokuSoloSession(saved),
  restartSession: restartSudokuSolo,
  daily: { titleKey: "ui.solo.dailyTitle", createSession: createDailySudoku },
  best: { order: "lower", unitKey: "ui.solo.mistakes" },
};

export default sudokuSolo;
