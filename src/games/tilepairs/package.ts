/*
 * Defines the game, with Persian texts built in and English loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { TilePairsModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("tilepairs", () => new TilePairsModule(), {
  fa,
  en: () => import("./texts.en"),
});
