/*
 * Registers Othello with its table module and its texts.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { OthelloModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("othello", () => new OthelloModule(), {
  fa,
  // English is loaded on demand, while `fa` is imported up front.
  en: () => import("./texts.en"),
});
