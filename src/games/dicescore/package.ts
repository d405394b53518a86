/*
 * Defines the game package, with one text set bundled and English loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { DiceScoreModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("dicescore", () => new DiceScoreModule(), {
  fa,
  en: () => import("./texts.en"),
});
