import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { createDrillSession, restartDrillSession } from "./drills/session";
import { FootballDrillModule } from "./drills/table";
import game from "./package";

const footballPractice: SoloGame = {
  gameId: "buttonfootball",
  version: 1,
  client: {
    ...soloClient(game, { "ui.rules": "practice.rules" }),
    createModule: () => new FootballDrillModule(),
  },
  createSession: createDrillSession,
  restartSession: restartDrillSession,
  best: { order: "game" },
};

export default footballPractice;
