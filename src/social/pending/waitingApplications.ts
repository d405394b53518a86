import { createStore } from "@/core/store";

/**
 * Number of applications that the player can decide on. A separate store, to keep the tab bar's
 * code small.
 */
export const waitingApplications = createStore(0);
