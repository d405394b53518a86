import { createStore } from "./store";

/**
 * True while a phone is in landscape: only the notice to turn it is visible, and nobody can play.
 */
export const heldSideways = createStore(false);
