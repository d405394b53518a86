import { createStore } from "@/core/store";

/** How many applications the player may decide about; a store of its own, for the bar at the foot. */
export const waitingApplications = createStore(0);
