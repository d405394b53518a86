import { systemClock } from "@/core/clock";
import type { DeviceMarker } from "./pushMemory";
import type { PushPayload } from "./pushMessage";

/** Push messages through the browser or through the Android shell. */
export interface PushDevice {
  isWeb: boolean;
  /**
   * Returns why the device isn't ready, or null if it is. Calls `ready` if it becomes ready later.
   */
  prepare(ready: () => void): Promise<"unavailable" | "notConfigured" | null>;
  permission(): Promise<Permission>;
  /**
   * Call it directly in the click handler, without awaiting anything before, because browsers
   * require a user gesture.
   */
  askPermission(): Promise<Permission>;
  /** Invalidates all earlier registrations. Returns a revision that `commit` needs. */
  claim(expected: string | null): Promise<string | null>;
  /** Can take long if the push service is unreachable. */
  subscribe(serverKey: string | null): Promise<PushAddress>;
  /** Returns the current address, or null if there is none or it belongs to another server key. */
  existing(serverKey: string | null): Promise<PushAddress | null>;
  /** Starts showing the messages of this registration. */
  commit(revision: string | null, marker: DeviceMarker): Promise<void>;
  /** Stops showing the messages of this registration. */
  clear(generation: string | null, revision: string | null): Promise<void>;
  /** Gives up an address that no registration uses any more. */
  unsubscribe(): Promise<void>;
  /** The generation whose messages are shown, or null. */
  shown(): Promise<string | null>;
  /** Calls `moved` when the device's address has changed. */
  listen(
    hear: (kind: "arrived" | "tapped", payload: PushPayload) => void,
    moved: () => void,
  ): () => void;
  /** Returns the tapped notification that no page has handled yet. */
  takeTap(marker: DeviceMarker): Promise<PushPayload | null>;
}

export type Permission = "granted" | "denied" | "undecided";

/** The address to which messages for this device are sent. */
export interface PushAddress {
  /** The address in the server's format. */
  body: object;
  /** The same address as one string, for comparisons. */
  text: string;
}

export type PushError = "generic" | "storage" | "changed";

export class PushFault extends Error {
  constructor(readonly reason: PushError) {
    super(`push: ${reason}`);
  }
}

/** Rejects if `work` takes longer than `ms`. */
export async function withTimeout<Result>(ms: number, work: Promise<Result>): Promise<Result> {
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
