/*
 * Connects the Sudoku sessions to the solo runtime, with solo texts in place of some match texts
 * and fewer mistakes ranking as better.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createDailySudoku, createSudokuSoloSession, restartSudokuSolo } from "./session";

const sudokuSolo: SoloGame = {
  gameId: "sudoku",
  version: 1,
  client: soloClient(game, {
    "ui.rules": "ui.solo.rules",
    "ui.yourTurn": "ui.solo.play",
    "ui.standings": "ui.solo.complete",
    "ui.wrong": "ui.solo.wrong",
  }),
  // Passes on the save alone, so no further argument can become the `day` that marks a session as
  // daily.
  createSession: (saved) => createSudokuSoloSession(saved),
  restartSession: restartSudokuSolo,
  daily: { titleKey: "ui.solo.dailyTitle", createSession: createDailySudoku },
  best: { order: "lower", unitKey: "ui.solo.mistakes" },
};

export default sudokuSolo;
