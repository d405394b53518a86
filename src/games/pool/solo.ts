/*
 * Builds the pool drills from their sessions and texts; the English texts are imported on demand.
 */
import { drillGame } from "@/runtime/solo/drillGame";
import { sessions } from "./drills/session";
import { PoolDrillModule } from "./drills/table";
import fa from "./drills/texts.fa";
import game from "./package";

export default drillGame(game, () => new PoolDrillModule(), sessions, {
  fa,
  en: () => import("./drills/texts.en"),
});
