import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import type { ArtworkKey } from "./artworkTable";

type Addresses = Partial<Readonly<Record<ArtworkKey, string>>>;

const NONE: Addresses = {};
const addresses = createStore<Addresses | null>(null);
let coming: Promise<void> | null = null;

/**
 * Returns the picture's URL: undefined while the table of URLs loads, empty if there is no such
 * picture. The table isn't part of the first download; it is fetched with the first picture.
 */
export function useArtwork(name: ArtworkKey): string | undefined {
  fetchArtwork();
  const known = useStore(addresses);
  return known ? (known[name] ?? "") : undefined;
}

/** Prefetches the table of URLs. */
export function fetchArtwork(): void {
  void artworkReady();
}

/**
 * Resolves when the table of URLs has loaded. Pictures rendered after that are there from the
 * start.
 */
export function artworkReady(): Promise<void> {
  coming ??= import("./artworkTable").then(
    ({ artworkTable }) => addresses.set(artworkTable),
    () => {
      // Shows icons for now; the next picture retries.
      coming = null;
      addresses.set(NONE);
    },
  );
  return coming;
}
