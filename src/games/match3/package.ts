/*
 * Ties the match-3 table to its texts, loading `en` on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { Match3Module } from "./table/table";
import fa from "./texts.fa";

export default defineGame("match3", () => new Match3Module(), {
  fa,
  en: () => import("./texts.en"),
});
