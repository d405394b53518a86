/*
 * Connects the campaign to the solo runtime, with sessions that start fresh, continue a snapshot
 * or restart from one.
 */
import type { SoloGame } from "@/runtime/solo/soloGame";
import client from "./package";
import { readWorkshopState } from "./savedState";
import { restartWorkshopState, WorkshopSession } from "./session";

const workshopSolo: SoloGame = {
  gameId: "magnetworks",
  layout: "immersive",
  version: 1,
  client,
  createSession(snapshot) {
    if (snapshot === undefined) return WorkshopSession();
    const saved = readWorkshopState(snapshot);
    // If `readWorkshopState` gives no state, its result is passed on and no session is created.
    return saved && WorkshopSession(saved);
  },
  restartSession(snapshot) {
    const saved = readWorkshopState(snapshot);
    return saved && WorkshopSession(restartWorkshopState(saved));
  },
  begin: [{ type: "play" }],
};

export default workshopSolo;
