import type { DistributionChannel } from "../native/distributionChannel";
import { createStore } from "../store";
import { useStore } from "../useStore";

/** The update that the Android store offers for the installed build. */
export type NativeStoreOffer =
  | { kind: "none" }
  /** The installed build is too old to play online. */
  | { kind: "required"; channel: DistributionChannel; latestNative: number | null }
  | {
      kind: "available";
      channel: DistributionChannel;
      version: string;
      latestNative: number;
    };

const NONE: NativeStoreOffer = { kind: "none" };
const offer = createStore<NativeStoreOffer>(NONE);
let check: (() => void) | null = null;

export const getNativeStoreOffer = offer.get;

/** Doesn't notify listeners if the offer is equal. */
export function setNativeStoreOffer(next: NativeStoreOffer): void {
  if (JSON.stringify(next) !== JSON.stringify(offer.get())) {
    offer.set(next.kind === "none" ? NONE : next);
  }
}

export function useNativeStoreOffer(): NativeStoreOffer {
  return useStore(offer);
}

/** Sets the function that checks the store. Returns a function that removes it. */
export function registerStoreOfferCheck(next: () => void): () => void {
  check = next;
  return () => {
    if (check === next) check = null;
  };
}

/** Does nothing if no check is registered. */
export function runStoreOfferCheck(): void {
  check?.();
}
