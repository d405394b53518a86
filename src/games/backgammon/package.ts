/*
 * Registers backgammon; the English texts load only when they are asked for.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { BackgammonModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("backgammon", () => new BackgammonModule(), {
  fa,
  en: () => import("./texts.en"),
});
