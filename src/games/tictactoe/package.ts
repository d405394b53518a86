/*
 * Defines the game: a factory for its module, `fa` texts at once.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { TicTacToeModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("tictactoe", () => new TicTacToeModule(), {
  fa,
  // Loaded by dynamic import when this function is called.
  en: () => import("./texts.en"),
});
