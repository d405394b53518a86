import { createStore } from "./store";

/** The phone is held sideways: only the notice to turn it can be seen, and nobody can play. */
export const heldSideways = createStore(false);
