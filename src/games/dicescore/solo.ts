/*
 * Offers the dice game to a single player by joining its package to the functions that start,
 * restore and restart a solo session.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { DiceScoreSession, restartDiceScore } from "./session";

const diceScoreSolo: SoloGame = {
  gameId: "dicescore",
  version: 1,
  client: soloClient(game, { "ui.rules.body": "ui.solo.rules" }),
  createSession: DiceScoreSession,
  restartSession: restartDiceScore,
  best: { order: "game" },
};

export default diceScoreSolo;
