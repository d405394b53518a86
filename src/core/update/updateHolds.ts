import { createListeners } from "../store";

let holds = 0;
const released = createListeners();

/** Keeps a waiting update from reloading the page. Returns a function that releases it. */
export function holdUpdate(): () => void {
  holds += 1;
  let held = true;
  return () => {
    if (!held) return;
    held = false;
    holds -= 1;
    released.notify();
  };
}

export function updateHeld(): boolean {
  return holds > 0;
}

/** Notifies after every release, because a waiting update may now be applied. */
export const onHoldReleased = released.add;
