/*
 * Registers the solo game by connecting the session functions to the shared solo client.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createTilePairsSession, restartTilePairsSession } from "./session";

const tilePairsSolo: SoloGame = {
  gameId: "tilepairs",
  version: 1,
  client: soloClient(game, { "ui.rules.body": "ui.solo.rules" }),
  // Passes on only the save, so the deal uses the default Math.random.
  createSession: (saved) => createTilePairsSession(saved),
  restartSession: (snapshot) => restartTilePairsSession(snapshot),
  best: { order: "game" },
};

export default tilePairsSolo;
