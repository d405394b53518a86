/*
 * Defines the checkers package; the English texts load on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { CheckersModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("checkers", () => new CheckersModule(), {
  fa,
  en: () => import("./texts.en"),
});
