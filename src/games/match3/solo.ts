/*
 * Connects match-3 to solo play and maps the rules text to its solo version. Both wrappers pass
 * only the snapshot, so sessions use unseeded randomness.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createMatch3Session, restartMatch3Session } from "./session";

const match3Solo: SoloGame = {
  gameId: "match3",
  version: 1,
  client: soloClient(game, { "ui.rules.body": "ui.solo.rules" }),
  createSession: (snapshot) => createMatch3Session(snapshot),
  restartSession: (snapshot) => restartMatch3Session(snapshot),
};

export default match3Solo;
