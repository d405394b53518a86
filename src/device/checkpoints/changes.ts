import { createListeners } from "@/core/store";

const writes = createListeners<string>();
const explorations = createListeners<string | null>();

/** Notifies with the slot key after every save for an account. */
export const onProgressWrite = writes.add;
export const notifyProgressWrite = writes.notify;

/**
 * Notifies with the key of the slot whose entry in the library has changed, or with null if any may
 * have.
 */
export const onExplorationChange = explorations.add;
export const notifyExplorationChange = explorations.notify;
