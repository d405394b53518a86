/*
 * Registers Minesweeper with Persian texts bundled and English ones loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { MinesweeperModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("minesweeper", () => new MinesweeperModule(), {
  fa,
  en: () => import("./texts.en"),
});
