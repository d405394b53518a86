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
  /** Whose device it becomes. */
  bearer: string | null;
  now: PushServerState;
  /** The player waits for it: what may have got lost is tried once more. */
  isPressed: boolean;
  /** False once something newer has begun, or somebody else is signed in. */
  isLive(): boolean;
  /** Told what the worker knows this attempt by. */
  claimed(revision: string | null): void;
}

/**
 * Makes this device the one that hears of the player's news, and answers its generation. When it
 * fails, the server has forgotten it again; what the worker knows is for the caller to clear.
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
    await tellServer(server, marker, address.body, attempt);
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

/** An answer may have got lost, and another call may have come first. */
async function tellServer(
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

/** Where messages go, so that it is known again without being kept. */
export const addressMark = ({ digest }: Pick<Parts, "digest">, address: string) =>
  digest(`6|8|${address}`);
