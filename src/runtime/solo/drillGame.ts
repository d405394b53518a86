import type { GamePackage, TableModule } from "../contract";
import { type AddedTexts, soloClient } from "./soloClient";
import type { SoloGame } from "./soloGame";

/** The drills of a game that is also played in matches. Their texts are under `practice`. */
export const drillGame = (
  game: GamePackage,
  createModule: () => TableModule,
  sessions: Pick<SoloGame, "createSession" | "restartSession">,
  added?: AddedTexts,
): SoloGame => ({
  gameId: game.gameId,
  version: 1,
  client: { ...soloClient(game, { "ui.rules": "practice.rules" }, added), createModule },
  ...sessions,
  freeRestart: true,
  best: { order: "game" },
});
