import { defineGame } from "@/runtime/table/gamePackage";
import { HexModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("hex", () => new HexModule(), {
  fa,
  en: () => import("./texts.en"),
});
