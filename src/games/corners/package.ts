/*
 * Defines the corners game, with `fa` texts bundled and English loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { CornersModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("corners", () => new CornersModule(), {
  fa,
  en: () => import("./texts.en"),
});
