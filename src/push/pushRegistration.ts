import { tokenId } from "@/core/session/tokenId";
import { type PushDevice, PushFault } from "./pushDevice";
import type { DeviceMarker, PushMemory } from "./pushMemory";
import type { PushServer, PushServerState } from "./pushServer";

interface Parts {
  device: PushDevice;
  server: PushServer;
  memory: PushMemory;
  newId(): string;
  digest(text: string): Promise<string>;
}

interface Attempt {
  /** Token of the session for which the device is registered. */
  bearer: string | null;
  now: PushServerState;
  /** True if the player clicked. Only then is a lost request retried, once. */
  isPressed: boolean;
  /** False once a newer attempt has started, or somebody else is signed in. */
  isLive(): boolean;
  /** Called with the revision under which the service worker knows this attempt. */
  claimed(revision: string | null): void;
}

/**
 * Registers this device for the player's push messages, and returns the registration's generation.
 * If it fails, it removes the registration from the server. The caller must clear the device.
 */
export async function registerDevice(parts: Parts, attempt: Attempt): Promise<string> {
  const { device, server, memory } = parts;
  const { bearer, now, isLive } = attempt;
  const mustLive = () => {
    if (!isLive()) throw new PushFault("changed");
  };
  const earlier = memory.marker();
  if (!memory.forgetMarker()) throw new PushFault("storage");
  const revision = await device.claim(earlier?.generation ?? null);
  attempt.claimed(revision);
  const address = await device.subscribe(now.applicationServerKey);
  mustLive();
  const sessionRef = tokenId(bearer);
  if (sessionRef === null) throw new PushFault("storage");

  const marker: DeviceMarker = { v: 1, sessionRef, generation: parts.newId() };
  memory.keepPending(marker);
  try {
    await registerAddress(server, marker, address.body, attempt);
    mustLive();
    await device.commit(revision, marker);
    const mark = await addressMark(parts, address.text);
    mustLive();
    if (!memory.keepMarker({ ...marker, address: mark })) throw new PushFault("storage");
    return marker.generation;
  } catch (error) {
    void server.remove(parts.newId(), marker.generation, bearer);
    throw error;
  } finally {
    memory.forgetPending(marker);
  }
}

/**
 * A lost response or another request may have changed the server's state. After a click, read it
 * and try once more.
 */
async function registerAddress(
  server: PushServer,
  { generation }: DeviceMarker,
  address: object,
  { now, isPressed }: Attempt,
): Promise<void> {
  let answer = await server.register(address, generation, now.generation);
  if (isPressed && [0, 409].includes(answer.status)) {
    const { state } = await server.read();
    if (state?.registered && state.generation === generation) return;
    answer = await server.register(address, generation, state?.generation ?? null);
  }
  const { status, state } = answer;
  if (state?.registered && state.generation === generation) return;
  throw new PushFault(status === 409 ? "changed" : "generic");
}

/** A digest, so that the address can be recognised without storing it. */
export const addressMark = ({ digest }: Pick<Parts, "digest">, address: string) =>
  digest(`6|8|${address}`);
