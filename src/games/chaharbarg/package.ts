/*
 * Defines the game with `fa` texts included and `en` loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { ChaharBargModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("chaharbarg", () => new ChaharBargModule(), {
  fa,
  en: () => import("./texts.en"),
});
