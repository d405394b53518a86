import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { readDriftState } from "./savedState";
import { DriftSession, recordsOf } from "./session";
import { DEFAULT_SEED, newDriftState } from "./state";

const driftSolo: SoloGame = {
  gameId: "drift",
  layout: "immersive",
  version: 3,
  best: { order: "game" },
  client,
  createSession(snapshot) {
    if (snapshot === undefined) return DriftSession(newDriftState());
    const saved = readDriftState(snapshot);
    return saved && DriftSession(saved);
  },
  restartSession(snapshot) {
    const saved = readDriftState(snapshot);
    if (!saved) return null;
    const seed = saved.route === null ? saved.seed : DEFAULT_SEED;
    return DriftSession({ ...newDriftState(seed), ...recordsOf(saved) });
  },
  begin: [{ type: "start" }],
};

export default driftSolo;
