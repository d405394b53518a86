/*
 * Defines the game with Persian texts included and English ones loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { Math24Module } from "./table/table";
import fa from "./texts.fa";

export default defineGame("math24", () => new Math24Module(), {
  fa,
  en: () => import("./texts.en"),
});
