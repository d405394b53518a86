/*
 * Declares the kite game's table module, with `en` texts loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { KiteModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("kiteflight", () => new KiteModule(), {
  fa,
  en: () => import("./texts.en"),
});
