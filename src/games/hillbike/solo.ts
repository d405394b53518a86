/*
 * Describes the hill game to the solo runtime; its opening start intent names course 1, which
 * needs no earlier finish or stars.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { openHillSession, restartHillSession } from "./session";

const hillSoloGame: SoloGame = {
  gameId: "hillbike",
  layout: "immersive",
  version: 1,
  best: { order: "game" },
  client,
  createSession: openHillSession,
  restartSession: restartHillSession,
  begin: [{ type: "start", course: 1 }],
};

export default hillSoloGame;
