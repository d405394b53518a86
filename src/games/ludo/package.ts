/*
 * Defines the Ludo game, importing the `en` texts only on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { LudoModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("ludo", () => new LudoModule(), { fa, en: () => import("./texts.en") });
