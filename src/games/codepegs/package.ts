/*
 * Defines the game's package, with one set of texts imported directly and the other on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { CodePegsModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("codepegs", () => new CodePegsModule(), {
  fa,
  en: () => import("./texts.en"),
});
