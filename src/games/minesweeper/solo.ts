/*
 * Offers minesweeper as a solo game: the client of the race with other rule texts, sessions from
 * `createSweepSession`, and fewer reveals as the better result.
 */
import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import game from "./package";
import { createSweepSession } from "./session";

const minesweeperSolo: SoloGame = {
  gameId: "minesweeper",
  version: 2,
  client: soloClient(game, {
    "ui.rules.title": "ui.solo.rulesTitle",
    "ui.rules.body": "ui.solo.rules",
  }),
  createSession: createSweepSession,
  best: { order: "lower", unitKey: "ui.solo.reveals" },
};

export default minesweeperSolo;
