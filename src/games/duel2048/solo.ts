import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { Duel2048Session, restartDuel2048 } from "./session";

const duel2048Solo: SoloGame = {
  gameId: "duel2048",
  version: 1,
  client: soloClient(game, {
    "ui.rules.title": "ui.solo.rulesTitle",
    "ui.rules.body": "ui.solo.rules",
  }),
  createSession: Duel2048Session,
  restartSession: restartDuel2048,
};

export default duel2048Solo;
