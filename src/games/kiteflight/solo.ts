/*
 * Connects the kite rules to the solo runtime, checking each given snapshot before a session is
 * built from it.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { readKiteState } from "./savedState";
import { createKiteState, KiteSession } from "./session";

const kiteSolo: SoloGame = {
  gameId: "kiteflight",
  layout: "immersive",
  version: 1,
  best: { order: "game" },
  client,
  createSession(snapshot) {
    if (snapshot === undefined) return KiteSession(createKiteState());
    const saved = readKiteState(snapshot);
    // A refused snapshot gives null instead of silently starting a new game.
    return saved && KiteSession({ ...saved, steering: 0 });
  },
  restartSession(snapshot) {
    const saved = readKiteState(snapshot);
    if (!saved) return null;
    const { records, unlocked, tutorialDone, levelId } = saved;
    // Keeps the progress and the level, and drops the flight.
    const journey = { records, unlocked, tutorialDone, levelId, selectedLevel: levelId };
    return KiteSession({ ...createKiteState(), ...journey });
  },
  begin: [{ type: "practice" }],
};

export default kiteSolo;
