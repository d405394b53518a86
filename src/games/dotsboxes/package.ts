/*
 * Defines the game, with `fa` texts bundled and `en` loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { DotsBoxesModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("dotsboxes", () => new DotsBoxesModule(), {
  fa,
  en: () => import("./texts.en"),
});
