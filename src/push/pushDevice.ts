import { systemClock } from "@/core/clock";
import type { DeviceMarker } from "./pushMemory";
import type { PushPayload } from "./pushMessage";

/** How this device gets push messages: through its browser, or through the Android shell. */
export interface PushDevice {
  isWeb: boolean;
  /** Answers what stands in the way; null when it is ready. `ready` hears when it has gone after all. */
  prepare(ready: () => void): Promise<"unavailable" | "notConfigured" | null>;
  permission(): Promise<Permission>;
  /** Browsers ask only in the press itself: nothing may be awaited before this call. */
  askPermission(): Promise<Permission>;
  /** Ends every earlier registration; what it answers is needed to commit this one. */
  claim(expected: string | null): Promise<string | null>;
  /** May take as long as a push service cannot be reached. */
  subscribe(serverKey: string | null): Promise<PushAddress>;
  /** The address that it has already; null when there is none, or one for another server. */
  existing(serverKey: string | null): Promise<PushAddress | null>;
  /** From now on messages of this registration are shown. */
  commit(revision: string | null, marker: DeviceMarker): Promise<void>;
  /** Shows nothing more of it. */
  clear(generation: string | null, revision: string | null): Promise<void>;
  /** Gives back an address that no registration uses. */
  unsubscribe(): Promise<void>;
  /** The generation that messages are shown of; null when there is none. */
  shown(): Promise<string | null>;
  /** `moved` hears that messages for this device go to another address from now on. */
  listen(
    hear: (kind: "arrived" | "tapped", payload: PushPayload) => void,
    moved: () => void,
  ): () => void;
  /** The tap that no page has taken yet. */
  takeTap(marker: DeviceMarker): Promise<PushPayload | null>;
}

export type Permission = "granted" | "denied" | "undecided";

/** Where messages for this device go. */
export interface PushAddress {
  /** For the server. */
  body: object;
  /** The same as one text, to know it again. */
  text: string;
}

export type PushError = "generic" | "storage" | "changed";

export class PushFault extends Error {
  constructor(readonly reason: PushError) {
    super(`push: ${reason}`);
  }
}

/** Gives up after so long. */
export async function within<Result>(ms: number, work: Promise<Result>): Promise<Result> {
  let cancel = () => {};
  const tooLate = new Promise<never>((_, reject) => {
    cancel = systemClock.after(ms, () => reject(new PushFault("generic")));
  });
  try {
    return await Promise.race([work, tooLate]);
  } finally {
    cancel();
  }
}
