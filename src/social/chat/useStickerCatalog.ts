/*
 * Shows the held stickers at once while a forced load runs, then replaces them with the result.
 * Opening the picker or calling `retry` starts a load.
 */
import { useCallback, useEffect, useState } from "react";
import { heldCatalog, loadStickerCatalog, type StickerCatalog } from "./stickers";

interface ShownCatalog {
  catalog: StickerCatalog | null;
  failed: boolean;
}

/** The stickers, reloaded each time the picker opens. */
export function useStickerCatalog(open: boolean): ShownCatalog & { retry: () => void } {
  const [attempt, setAttempt] = useState(0);
  const [shown, setShown] = useState<ShownCatalog>(startAnew);

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again with each attempt.
  useEffect(() => {
    if (!open) return;
    let closed = false;
    setShown(startAnew());
    void loadStickerCatalog(true).then((catalog) => {
      // A failed load falls back to the held list, so `failed` is set only if there is none. After
      // closing, a late answer is ignored.
      if (!closed) setShown({ catalog, failed: catalog === null });
    });
    return () => {
      closed = true;
    };
  }, [open, attempt]);

  return { ...shown, retry: useCallback(() => setAttempt((count) => count + 1), []) };
}

const startAnew = (): ShownCatalog => ({ catalog: heldCatalog(), failed: false });
