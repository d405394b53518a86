/*
 * Defines the towers game; its English texts load only on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { TowersModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("towers", () => new TowersModule(), {
  fa,
  en: () => import("./texts.en"),
});
