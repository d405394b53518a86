/*
 * Defines the game package: Persian texts come bundled, while English ones load on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { ButtonFootballModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("buttonfootball", () => new ButtonFootballModule(), {
  fa,
  en: () => import("./texts.en"),
});
