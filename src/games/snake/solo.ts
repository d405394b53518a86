/*
 * Combines the client package, the functions that open and restart sessions, and the first move
 * into the definition for solo play.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { openSnakeSession, restartSnakeSession } from "./session";

const snakeSolo: SoloGame = {
  gameId: "snake",
  layout: "immersive",
  version: 1,
  client,
  best: { order: "game" },
  pausePrompt: "end",
  createSession: openSnakeSession,
  restartSession: restartSnakeSession,
  begin: [{ type: "start" }],
};

export default snakeSolo;
