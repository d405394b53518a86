/*
 * Sets up the game for solo play: wraps the shared game package with solo versions of four texts
 * and ranks results by flips, where the lower number is better.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createMemorySoloSession } from "./session";

const memoryMatchSolo: SoloGame = {
  gameId: "memorymatch",
  version: 1,
  client: soloClient(game, {
    "ui.rules": "ui.solo.rules",
    "ui.yourTurn": "ui.solo.play",
    "ui.standings": "ui.solo.complete",
    "ui.pairFoundHint": "ui.solo.pairFound",
  }),
  createSession: createMemorySoloSession,
  best: { order: "lower", unitKey: "ui.solo.flips" },
};

export default memoryMatchSolo;
