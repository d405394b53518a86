import { defineGame } from "@/runtime/table/gamePackage";
import { FootballModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("headfootball", () => new FootballModule(), {
  fa,
  en: () => import("./texts.en"),
});
