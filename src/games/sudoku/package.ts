import { defineGame } from "@/runtime/table/gamePackage";
import { SudokuModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("sudoku", () => new SudokuModule(), {
  fa,
  en: () => import("./texts.en"),
});
