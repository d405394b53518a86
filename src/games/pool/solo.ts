import { soloClient } from "@/runtime/solo/soloClient";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { createDrillSession, restartDrillSession } from "./drills/session";
import { PoolDrillModule } from "./drills/table";
import fa from "./drills/texts.fa";
import game from "./package";

const poolPractice: SoloGame = {
  gameId: "pool",
  version: 1,
  client: {
    ...soloClient(
      game,
      { "ui.rules": "practice.rules" },
      { fa, en: () => import("./drills/texts.en") },
    ),
    createModule: () => new PoolDrillModule(),
  },
  createSession: createDrillSession,
  restartSession: restartDrillSession,
  best: { order: "game" },
};

export default poolPractice;
