import { useState } from "react";

/**
 * A picture that may fail to load: `src` is its address while there is one that has not failed.
 * A new address is tried again.
 */
export function useWorkingPicture(address: string | null | undefined) {
  const [failed, setFailed] = useState<string | null>(null);
  return {
    src: address && address !== failed ? address : null,
    onError: () => setFailed(address ?? null),
  };
}
