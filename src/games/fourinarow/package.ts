/*
 * Defines the game's package, with `fa` texts bundled and `en` texts imported on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { FourInARowModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("fourinarow", () => new FourInARowModule(), {
  fa,
  en: () => import("./texts.en"),
});
