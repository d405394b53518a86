import { fieldsOf } from "@/core/reading";
import { localStore, type TextStore } from "@/core/storage";
import { isUuid } from "./pushMessage";

/** The registration of this device, and the session that created it. */
export interface DeviceMarker {
  v: 1;
  sessionRef: string;
  generation: string;
  /** Digest of the push address at that time. */
  address?: string;
}

/**
 * The player's decision about push messages. `asked`: they have used the offer or the switch; null:
 * no decision yet.
 */
export type PushChoice = "asked" | "off" | "dismissed" | null;

/** Registrations that must still be cleared on this device. Null means none of that kind. */
export interface PushLeftover {
  generation: string | null;
  revision: string | null;
}

/**
 * What this device stores about push messages, shared by all tabs. Writes return whether the value
 * was stored.
 */
export interface PushMemory {
  marker(): DeviceMarker | null;
  keepMarker(marker: DeviceMarker): boolean;
  forgetMarker(): boolean;
  /** The registration that is being created now, perhaps in another tab. */
  pending(): DeviceMarker | null;
  keepPending(marker: DeviceMarker): void;
  forgetPending(marker: DeviceMarker): void;
  choice(): PushChoice;
  choose(choice: NonNullable<PushChoice>): boolean;
  /** A random id that changes when the player turns push messages off in any tab. */
  stop(): string | null;
  renewStop(id: string): boolean;
  /** A registration that couldn't be cleared yet, for example because the network was down. */
  leftover(): PushLeftover | null;
  keepLeftover(debt: PushLeftover | null): void;
}

export const PUSH_KEYS = {
  marker: "tarnivo.push-intent.v1",
  pending: "tarnivo.push-pending.v1",
  choice: "tarnivo.push-auto.v1",
  stop: "tarnivo.push-stop.v1",
  leftover: "tarnivo.push-owed.v1",
} as const;

const MAX_MARKER = 256;
const CHOICES: readonly PushChoice[] = ["asked", "off", "dismissed"];

export function openPushMemory(store: TextStore = localStore): PushMemory {
  const read = (key: string) => readMarker(store.get(key));
  return {
    marker: () => read(PUSH_KEYS.marker),
    keepMarker: (marker) => store.set(PUSH_KEYS.marker, JSON.stringify(marker)),
    forgetMarker: () => store.remove(PUSH_KEYS.marker),
    pending: () => read(PUSH_KEYS.pending),
    keepPending: (marker) => void store.set(PUSH_KEYS.pending, JSON.stringify(marker)),
    forgetPending({ generation }) {
      if (read(PUSH_KEYS.pending)?.generation === generation) store.remove(PUSH_KEYS.pending);
    },
    choice: () => CHOICES.find((known) => known === store.get(PUSH_KEYS.choice)) ?? null,
    choose: (choice) => store.set(PUSH_KEYS.choice, choice),
    stop: () => store.get(PUSH_KEYS.stop),
    renewStop: (id) => store.set(PUSH_KEYS.stop, id),
    leftover: () => readLeftover(store.get(PUSH_KEYS.leftover)),
    keepLeftover(debt) {
      if (debt) store.set(PUSH_KEYS.leftover, JSON.stringify(debt));
      else store.remove(PUSH_KEYS.leftover);
    },
  };
}

function readLeftover(text: string | null): PushLeftover | null {
  if (text === null) return null;
  try {
    const { generation, revision } = fieldsOf(JSON.parse(text));
    return {
      generation: isUuid(generation) ? generation : null,
      revision: isUuid(revision) ? revision : null,
    };
  } catch {
    return null;
  }
}

function readMarker(text: string | null): DeviceMarker | null {
  if (text === null || text.length > MAX_MARKER) return null;
  try {
    const value: unknown = JSON.parse(text);
    const { v, sessionRef, generation, address } = fieldsOf(value);
    if (v !== 1 || !/^\d{1,20}$/.test(String(sessionRef)) || !isUuid(generation)) return null;
    if (address !== undefined && !/^[0-9a-f]{64}$/.test(String(address))) return null;
    return {
      v,
      sessionRef: String(sessionRef),
      generation,
      ...(address !== undefined && { address: String(address) }),
    };
  } catch {
    return null;
  }
}
