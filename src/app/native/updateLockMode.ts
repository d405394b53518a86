import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";

/** Content of the update lock: the offer to update, or the games that still work. */
export type UpdateLockMode = "prompt" | "library";

const mode = createStore<UpdateLockMode>("prompt");

export const setUpdateLockMode = mode.set;

export function useUpdateLockMode(): UpdateLockMode {
  return useStore(mode);
}
