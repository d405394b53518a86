/*
 * Registers the game, with `fa` imported up front and `en` on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { ZedadModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("zedad", () => new ZedadModule(), {
  fa,
  en: () => import("./texts.en"),
});
