/*
 * Defines the drift game, with `fa` built in and `en` loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { DriftModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("drift", () => new DriftModule(), {
  fa,
  en: () => import("./texts.en"),
});
