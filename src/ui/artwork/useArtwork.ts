import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import type { ArtworkKey } from "./artworkTable";

type Addresses = Partial<Readonly<Record<ArtworkKey, string>>>;

const NONE: Addresses = {};
const addresses = createStore<Addresses | null>(null);
let coming: Promise<void> | null = null;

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
  void artworkReady();
}

/** Resolves once it is known which pictures there are: what is drawn then has them from the start. */
export function artworkReady(): Promise<void> {
  coming ??= import("./artworkTable").then(
    ({ artworkTable }) => addresses.set(artworkTable),
    () => {
      // Icons stand in, and the next picture tries again.
      coming = null;
      addresses.set(NONE);
    },
  );
  return coming;
}
