/*
 * Defines the morris game, with its English texts loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { MorrisModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("morris", () => new MorrisModule(), {
  fa,
  en: () => import("./texts.en"),
});
