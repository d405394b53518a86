/*
 * Defines the game with its table and texts; English loads on demand.
 */
import { defineGame } from "@/runtime/table/gamePackage";
import { FleetDuelModule } from "./table/table";
import fa from "./texts.fa";

export default defineGame("fleetduel", () => new FleetDuelModule(), {
  fa,
  en: () => import("./texts.en"),
});
