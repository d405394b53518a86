/*
 * Builds the solo drill game from the package, the sessions and a module factory.
 */
import { drillGame } from "@/runtime/solo/drillGame";
import { sessions } from "./drills/session";
import { FootballDrillModule } from "./drills/table";
import game from "./package";

export default drillGame(game, () => new FootballDrillModule(), sessions);
