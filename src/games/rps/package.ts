/*
 * Registers the game under the id `rps`, with English texts loaded on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { RpsModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("rps", () => new RpsModule(), {
  fa,
  en: () => import("./texts.en"),
});
