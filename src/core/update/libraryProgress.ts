import { createStore, patchStore } from "../store";
import { useStore } from "../useStore";

/** Progress of downloading all games for offline play. */
export interface LibraryProgress {
  phase: "idle" | "preparing" | "waiting" | "full" | "ready";
  /** Number of stored files, out of `total`. */
  done: number;
  total: number;
}

const progress = createStore<LibraryProgress>({ phase: "idle", done: 0, total: 0 });

export function setLibraryProgress(next: LibraryProgress): void {
  patchStore(progress, next);
}

export function useLibraryProgress(): LibraryProgress {
  return useStore(progress);
}
