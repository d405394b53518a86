import { useState } from "react";

/** Returns `src` as long as it hasn't failed to load. A new URL is tried again. */
export function useWorkingPicture(address: string | null | undefined) {
  const [failed, setFailed] = useState<string | null>(null);
  return {
    src: address && address !== failed ? address : null,
    onError: () => setFailed(address ?? null),
  };
}
