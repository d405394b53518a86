/*
 * Defines the game's package; the English texts load on demand, `fa` at once.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { SnakesLaddersModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("snakesladders", () => new SnakesLaddersModule(), {
  fa,
  en: () => import("./texts.en"),
});
