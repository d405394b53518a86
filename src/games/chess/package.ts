/*
 * Defines the chess game; its English texts load only on request.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { ChessModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("chess", () => new ChessModule(), {
  fa,
  en: () => import("./texts.en"),
});
