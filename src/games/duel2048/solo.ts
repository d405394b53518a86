/*
 * Defines the solo version of the game: its client, with solo keys given for the two rules texts,
 * and the functions that create and restart sessions.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createDuel2048Session, restartDuel2048Session } from "./session";

const duel2048Solo: SoloGame = {
  gameId: "duel2048",
  version: 1,
  client: soloClient(game, {
    "ui.rules.title": "ui.solo.rulesTitle",
    "ui.rules.body": "ui.solo.rules",
  }),
  createSession: createDuel2048Session,
  restartSession: restartDuel2048Session,
};

export default duel2048Solo;
