/*
 * Defines the game, bundling the `fa` texts and loading `en` on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { WorkshopModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("magnetworks", () => new WorkshopModule(), {
  fa,
  en: () => import("./texts.en"),
});
