/*
 * Registers the duel, with the `fa` texts bundled and `en` loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { Duel2048Module } from "./table/table";
import fa from "./texts.fa";

export default defineGame("duel2048", () => new Duel2048Module(), {
  fa,
  en: () => import("./texts.en"),
});
