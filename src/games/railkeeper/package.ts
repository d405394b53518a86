import { defineGame } from "@/runtime/table/gamePackage";
import { RailModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("railkeeper", () => new RailModule(), {
  fa,
  en: () => import("./texts.en"),
});
