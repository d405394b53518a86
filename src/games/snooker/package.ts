import { defineGame } from "@/runtime/table/gamePackage";
import { SnookerModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("snooker", () => new SnookerModule(), {
  fa,
  en: () => import("./texts.en"),
});
