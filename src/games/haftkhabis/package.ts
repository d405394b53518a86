/*
 * Registers the game, with the `fa` texts at once and `en` on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { HaftKhabisModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("haftkhabis", () => new HaftKhabisModule(), {
  fa,
  en: () => import("./texts.en"),
});
