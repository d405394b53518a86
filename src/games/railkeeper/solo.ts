/*
 * Describes the game to the solo runtime and builds its sessions, either new or from a snapshot
 * that `readRailSnapshot` has accepted.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { readRailSnapshot } from "./savedState";
import { RailSession } from "./session";
import { initialRailState } from "./state";

const railSolo: SoloGame = {
  gameId: "railkeeper",
  layout: "immersive",
  version: 2,
  best: { order: "game" },
  client,
  createSession(snapshot) {
    if (snapshot === undefined) return RailSession();
    const saved = readRailSnapshot(snapshot);
    // A refused snapshot gives null instead of a new game.
    return saved && RailSession(saved);
  },
  restartSession(snapshot) {
    const saved = readRailSnapshot(snapshot);
    if (!saved) return null;
    const { level, records, tutorialDone } = saved;
    // Only level, records and tutorial progress survive; trains, badges and time start afresh.
    return RailSession({ ...initialRailState(level, records, tutorialDone), phase: "briefing" });
  },
  begin: [{ type: "tutorial" }, { type: "dispatch" }],
};

export default railSolo;
