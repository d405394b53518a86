/*
 * Defines the game package; the `en` texts load only on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { QuoridorModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("quoridor", () => new QuoridorModule(), {
  fa,
  en: () => import("./texts.en"),
});
