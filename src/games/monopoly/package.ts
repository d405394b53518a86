/*
 * Registers the game with its module and texts; the English texts load on demand, the `fa` texts
 * with the package.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { PropertyModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("monopoly", () => new PropertyModule(), {
  fa,
  en: () => import("./texts.en"),
});
