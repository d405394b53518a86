/*
 * Defines the game, importing its `fa` texts directly and `en` on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { HokmModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("hokm", () => new HokmModule(), {
  fa,
  en: () => import("./texts.en"),
});
