/*
 * Defines the game's package, with the fa texts included and English loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { WobblyTowerModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("wobblytower", () => new WobblyTowerModule(), {
  fa,
  en: () => import("./texts.en"),
});
