/*
 * Defines the solo version of math24: a client with solo wording for four interface texts, and the
 * functions that create a session or restart it from a snapshot.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { Math24Session, restartMath24 } from "./session";

const math24Solo: SoloGame = {
  gameId: "math24",
  version: 1,
  client: soloClient(game, {
    "ui.rules": "ui.solo.rules",
    "ui.round": "ui.solo.round",
    "ui.score": "ui.solo.score",
    "ui.review": "ui.solo.review",
  }),
  createSession: Math24Session,
  restartSession: restartMath24,
  best: { order: "game" },
};

export default math24Solo;
