import { createListeners } from "@/core/store";

const writes = createListeners<string>();
const explorations = createListeners<string | null>();

/** Hears the slot key of every save made for an account; answers how to stop. */
export const onProgressWrite = writes.add;
export const notifyProgressWrite = writes.tell;

/** Hears which slot the library shows differently now; null when any may have changed. */
export const onExplorationChange = explorations.add;
export const notifyExplorationChange = explorations.tell;
