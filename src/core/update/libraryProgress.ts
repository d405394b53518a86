import { createStore, patchStore } from "../store";
import { useStore } from "../useStore";

/** How far the download of all games for offline play has come. */
export interface LibraryProgress {
  phase: "idle" | "preparing" | "waiting" | "full" | "ready";
  /** Files that are stored, of `total`. */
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
