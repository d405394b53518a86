/*
 * Describes the game for solo play; its score is the number of guesses, so lower is better.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { CodePegsSession } from "./session";

const codePegsSolo: SoloGame = {
  gameId: "codepegs",
  version: 1,
  client,
  createSession: CodePegsSession,
  best: { order: "lower", unitKey: "ui.unit" },
};

export default codePegsSolo;
