import { createListeners } from "../store";

let holds = 0;
const released = createListeners();

/** Keeps a waiting update from reloading the page until the answered function is called. */
export function holdUpdate(): () => void {
  holds += 1;
  let held = true;
  return () => {
    if (!held) return;
    held = false;
    holds -= 1;
    released.tell();
  };
}

/** True while anything holds the page. */
export function updateHeld(): boolean {
  return holds > 0;
}

/** Calls back after every release: a waiting update may have its moment. */
export const onHoldReleased = released.add;
