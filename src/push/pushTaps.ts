import type { PushDevice } from "./pushDevice";
import type { DeviceMarker, PushMemory } from "./pushMemory";
import type { PushPayload } from "./pushMessage";
import type { PushServer } from "./pushServer";
import type { PushTapTarget } from "./pushTapTarget";

/** Handles messages that arrive, and notifications that the player taps. */
export interface PushTaps {
  hear(kind: "arrived" | "tapped", payload: PushPayload): void;
  /** Handles the tap that opened this page, or one that waited for this registration. */
  take(marker: DeviceMarker, device: PushDevice): Promise<void>;
  /**
   * Calls back with the screen to open. Null means that the player must first confirm leaving a
   * game.
   */
  listen(onTap: (target: PushTapTarget | null) => void): () => void;
  /**
   * Pass true while a game on this device is open. The account isn't loaded then, and a tap must not
   * leave the game without asking.
   */
  setOnDevicePath(onDevicePath: boolean): void;
  /** The player confirmed. The screen opens as soon as the account has loaded. */
  confirm(): void;
  drop(): void;
}

interface TapWorld {
  device: PushDevice | null;
  server: PushServer;
  memory: PushMemory;
  isOnline(): boolean;
  /** Milliseconds that never go backwards. */
  now(): number;
  inboxChanged(token: string | null): void;
  /** Generation of the registration that is confirmed to work. */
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
    // Otherwise the account is still loading, and `take` opens it then.
  }

  async function open(): Promise<void> {
    const tap = pending;
    if (!tap || tap.needsConfirmation || tap.generation !== world.active()) return;
    pending = null;
    if (now() - tap.at >= TAP_LASTS_MS) return;
    const bearer = world.bearer();
    const target = await server.open(tap.notificationId, tap.generation);
    // The server has marked the notification as read.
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
      // `take` may have handled this tap already, while the account was loading.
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
