/*
 * Defines the game package, whose English texts load on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { SnakeModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("snake", () => new SnakeModule(), {
  fa,
  en: () => import("./texts.en"),
});
