import type { PushDevice } from "./pushDevice";
import type { DeviceMarker, PushMemory } from "./pushMemory";
import type { PushPayload } from "./pushMessage";
import type { PushServer } from "./pushServer";
import type { PushTapTarget } from "./pushTapTarget";

/** What happens when a message arrives, or the player taps on one. */
export interface PushTaps {
  hear(kind: "arrived" | "tapped", payload: PushPayload): void;
  /** Takes the tap that opened this page, and opens what has waited for this registration. */
  take(marker: DeviceMarker, device: PushDevice): Promise<void>;
  /** Called with where a tap leads; null while the player is asked whether to leave a game. */
  listen(onTap: (target: PushTapTarget | null) => void): () => void;
  /** At a game of this device the account is not known, and nobody is torn away from it. */
  setOnDevicePath(onDevicePath: boolean): void;
  /** The player wants to see it: it opens as soon as the account is known. */
  confirm(): void;
  drop(): void;
}

interface TapWorld {
  device: PushDevice | null;
  server: PushServer;
  memory: PushMemory;
  isOnline(): boolean;
  /** Milliseconds that never go back. */
  now(): number;
  inboxChanged(token: string | null): void;
  /** The registration that works now. */
  active(): string | null;
  bearer(): string | null;
}

const TAP_LASTS_MS = 120_000;
const GONE: PushTapTarget = { kind: "inbox", available: false };

export function createPushTaps(world: TapWorld): PushTaps {
  const { server, memory, now } = world;
  let pending: (PushPayload & { at: number; needsConfirmation: boolean }) | null = null;
  let onTap: (target: PushTapTarget | null) => void = () => {};
  let onDevicePath = false;

  function tapped(payload: PushPayload): void {
    if (payload.generation !== memory.marker()?.generation) return;
    pending = { ...payload, at: now(), needsConfirmation: false };
    if (!world.isOnline()) {
      pending = null;
      onTap(GONE);
    } else if (world.active() === payload.generation) void open();
    else if (onDevicePath) {
      pending.needsConfirmation = true;
      onTap(null);
    }
    // Else the account is being looked up, and it opens then.
  }

  async function open(): Promise<void> {
    const tap = pending;
    if (!tap || tap.needsConfirmation || tap.generation !== world.active()) return;
    pending = null;
    if (now() - tap.at >= TAP_LASTS_MS) return;
    const bearer = world.bearer();
    const target = await server.open(tap.notificationId, tap.generation);
    // Opening it has marked it as read.
    world.inboxChanged(bearer);
    if (world.active() !== tap.generation || bearer !== world.bearer()) return;
    onTap(target?.available ? target : GONE);
  }

  return {
    async hear(kind, payload) {
      if (kind === "arrived") {
        if (payload.generation === world.active()) world.inboxChanged(world.bearer());
        return;
      }
      const marker = memory.marker();
      if (marker?.generation !== payload.generation) return;
      const { device } = world;
      // This page may have taken it already, while it looked the account up.
      const taken = device?.isWeb ? await device.takeTap(marker).catch(() => payload) : payload;
      if (taken) tapped(taken);
    },
    async take(marker, device) {
      const payload = await device.takeTap(marker).catch(() => null);
      if (payload) tapped(payload);
      else await open();
    },
    listen(listener) {
      onTap = listener;
      return () => {
        onTap = () => {};
      };
    },
    setOnDevicePath(isOn) {
      onDevicePath = isOn;
    },
    confirm() {
      if (pending) pending.needsConfirmation = false;
      void open();
    },
    drop() {
      pending = null;
    },
  };
}
