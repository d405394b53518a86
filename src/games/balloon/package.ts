/*
 * Registers the balloon game, with the fa texts bundled and the English ones loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { BalloonModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("balloon", () => new BalloonModule(), {
  fa,
  en: () => import("./texts.en"),
});
