import type { DistributionChannel } from "../native/distributionChannel";
import { createStore } from "../store";
import { useStore } from "../useStore";

/** What the Android store has for this phone. */
export type NativeStoreOffer =
  | { kind: "none" }
  /** The installed version is too old to play online. */
  | { kind: "required"; channel: DistributionChannel; latestNative: number | null }
  | {
      kind: "available";
      channel: DistributionChannel;
      /** `<version code>.0.0` */
      version: string;
      latestNative: number;
    };

const NONE: NativeStoreOffer = { kind: "none" };
const offer = createStore<NativeStoreOffer>(NONE);
let check: (() => void) | null = null;

export const getNativeStoreOffer = offer.get;

/** An offer that says the same tells nobody. */
export function setNativeStoreOffer(next: NativeStoreOffer): void {
  if (JSON.stringify(next) !== JSON.stringify(offer.get())) {
    offer.set(next.kind === "none" ? NONE : next);
  }
}

export function useNativeStoreOffer(): NativeStoreOffer {
  return useStore(offer);
}

/** How the store is asked; answers how to take that back. */
export function registerStoreOfferCheck(next: () => void): () => void {
  check = next;
  return () => {
    if (check === next) check = null;
  };
}

/** Asks the store now, where anybody knows how. */
export function runStoreOfferCheck(): void {
  check?.();
}
