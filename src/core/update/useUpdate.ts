import { useLayoutEffect } from "react";
import { useStore } from "../useStore";
import { holdUpdate } from "./updateHolds";
import { updateState, type WebUpdateState } from "./updateState";

export function useUpdateState(): WebUpdateState {
  return useStore(updateState);
}

/** While active, no update reloads the page, which would lose unsaved state. */
export function useUpdateHold(active: boolean): void {
  useLayoutEffect(() => (active ? holdUpdate() : undefined), [active]);
}
