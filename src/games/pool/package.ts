import { defineGame } from "@/runtime/table/gamePackage";
import { PoolModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("pool", () => new PoolModule(), {
  fa,
  en: () => import("./texts.en"),
});
