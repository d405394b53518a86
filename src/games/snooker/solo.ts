/*
 * Sets up the snooker drills; the `fa` texts are bundled, the `en` texts load on demand.
 */
import { drillGame } from "@/runtime/solo/drillGame";
import { sessions } from "./drills/session";
import { SnookerDrillModule } from "./drills/table";
import fa from "./drills/texts.fa";
import game from "./package";

export default drillGame(game, () => new SnookerDrillModule(), sessions, {
  fa,
  en: () => import("./drills/texts.en"),
});
