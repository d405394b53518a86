/*
 * Defines the dominoes package, with the `fa` texts imported directly and the `en` texts loaded on
 * demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { DominoesModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("dominoes", () => new DominoesModule(), {
  fa,
  en: () => import("./texts.en"),
});
