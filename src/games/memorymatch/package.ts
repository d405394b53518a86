/*
 * Registers the game with its module factory; English texts load on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { MemoryMatchModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("memorymatch", () => new MemoryMatchModule(), {
  fa,
  en: () => import("./texts.en"),
});
