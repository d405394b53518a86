import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import type { ArtworkKey } from "./artworkTable";

type Addresses = Partial<Readonly<Record<ArtworkKey, string>>>;

const NONE: Addresses = {};
const addresses = createStore<Addresses | null>(null);
let asked = false;

/**
 * The address of a picture of the kit's own: undefined while the table is on its way, empty where
 * there is no picture. The first screen does without the table, so it comes with the first picture.
 */
export function useArtwork(name: ArtworkKey): string | undefined {
  fetchArtwork();
  const known = useStore(addresses);
  return known ? (known[name] ?? "") : undefined;
}

/** Fetches the table ahead of use. */
export function fetchArtwork(): void {
  if (asked) return;
  asked = true;
  import("./artworkTable").then(
    ({ artworkTable }) => addresses.set(artworkTable),
    () => {
      // Icons stand in, and the next picture tries again.
      asked = false;
      addresses.set(NONE);
    },
  );
}
