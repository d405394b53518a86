/*
 * Defines the game, with `fa` texts bundled and `en` texts imported on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { HillModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("hillbike", () => new HillModule(), {
  fa,
  en: () => import("./texts.en"),
});
