import { tokenId } from "@/core/session/tokenId";
import { createStore, type Store } from "@/core/store";
import { type PushDevice, type PushError, PushFault, withTimeout } from "./pushDevice";
import type { PushLeftover, PushMemory } from "./pushMemory";
import { mayOffer, noOffers, type OfferContext, shownOffer } from "./pushOffers";
import { addressMark, registerDevice } from "./pushRegistration";
import type { PushServer, PushServerState } from "./pushServer";
import type { PushState, PushStatus } from "./pushState";
import { createPushTaps, type PushTaps } from "./pushTaps";

/**
 * Registers this device for the signed-in player's push messages, and keeps the registration up to
 * date.
 */
export interface PushClient {
  state: Pick<Store<PushState>, "get" | "subscribe">;
  taps: PushTaps;
  /**
   * `signedIn` is true while a registered player is signed in, the application is in the foreground
   * and the network is available. `setting` tells whether the account wants push messages, or null
   * while that is unknown.
   */
  setContext(signedIn: boolean, setting: boolean | null): void;
  sync(): Promise<void>;
  /**
   * Call it directly in the click handler, because browsers require a user gesture. `turnOn` turns
   * on the account's setting if it is off, and resolves to whether that worked.
   */
  enable(turnOn?: () => Promise<boolean>): Promise<void>;
  /** With `explicit`, this device isn't registered again automatically. */
  disable(explicit?: boolean): Promise<void>;
  /** Registers this device again after `disable`, unless that was `explicit`. */
  resume(): void;
  /** True if there is something to offer to this session's player, who hasn't decided yet. */
  canOffer(bearer: string | null, context?: OfferContext): boolean;
  /** Shows the offer if `canOffer` returns true. */
  offer(bearer: string | null, context?: OfferContext): void;
  acceptOffer(): Promise<boolean>;
  dismissOffer(remember?: boolean): void;
  /**
   * Call this when a table opens or closes. While paused, no offers are shown, and the device
   * isn't registered automatically.
   */
  pauseOffers(paused: boolean): void;
  /** Call this when another tab has changed `PushMemory`. */
  followOtherTab(): void;
  /**
   * Clears registrations on this device that couldn't be cleared earlier, whoever is signed in now.
   */
  clearLeftovers(): Promise<void>;
}

export interface PushWorld {
  /** Null if push messages aren't supported. */
  device: PushDevice | null;
  server: PushServer;
  memory: PushMemory;
  token: { get(): string | null; subscribe(listener: () => void): unknown };
  isOnline(): boolean;
  /** Milliseconds that never go backwards. */
  now(): number;
  newId(): string;
  digest(text: string): Promise<string>;
  /** Runs `run` unless another tab is running it now. Resolves to whether it ran. */
  runInOneTab(run: () => Promise<void>): Promise<boolean>;
  inboxChanged(token: string | null): void;
}

interface Session {
  bearer: string | null;
  signedIn: boolean;
  setting: boolean | null;
  /** Generation of the registration that is confirmed to work. */
  active: string | null;
  /** Registration has failed, and only the player can start it again. */
  blocked: boolean;
  /**
   * `PushMemory.stop` at the start of the session. It changes when the player turns push messages
   * off in any tab.
   */
  stop: string | null;
}

interface Press {
  bearer: string | null;
  permission: Promise<string>;
  at: number;
}

/** After this time a device that doesn't respond no longer blocks the next registration. */
const CLEAR_MS = 15_000;
/** How long a click waits for the account's setting to arrive. */
const PRESS_LASTS_MS = 30_000;

export function createPushClient(world: PushWorld): PushClient {
  const { device, server, memory, token } = world;
  const offers = noOffers();
  const state = createStore<PushState>({
    status: device ? "checking" : "unsupported",
    error: null,
    ...shownOffer(offers, "checking"),
  });
  let held = newSession(null);
  /** Incremented to cancel all running steps. */
  let epoch = 0;
  /** The revision under which the service worker knows the last attempt. */
  let claimed: string | null = null;
  /** Runs one clear at a time, because a late one could remove a newer registration. */
  let clearing = Promise.resolve(true);
  let press: Press | null = null;
  let isDeferred = false;
  let isListening = false;

  const taps = createPushTaps({
    ...world,
    active: () => (isWanted() ? held.active : null),
    bearer: () => held.bearer,
  });

  function newSession(bearer: string | null): Session {
    const stop = memory.stop();
    return { bearer, signedIn: false, setting: null, active: null, blocked: false, stop };
  }

  const isStopped = () => held.blocked || memory.choice() === "off" || memory.stop() !== held.stop;
  const isWanted = () => held.signedIn && held.setting === true && !isStopped();
  const isBusy = () => ["enabling", "disabling"].includes(state.get().status);

  /**
   * Starts a new step, and cancels earlier ones. Returns a function that tells whether the step is
   * still current.
   */
  function beginStep(): () => boolean {
    epoch += 1;
    const mine = epoch;
    const { bearer } = held;
    return () => mine === epoch && bearer === token.get();
  }

  function show(status: PushStatus, error: PushError | null = null): void {
    state.set({ status, error, ...shownOffer(offers, status) });
  }

  const showAgain = () => show(state.get().status, state.get().error);

  /** Offline, or while the account isn't loaded, shows the last known state. */
  function showLastKnown(): void {
    if (state.get().status !== "checking" && !isBusy()) showAgain();
    else show(memory.marker() && !isStopped() ? "enabled" : "disabled");
  }

  /** Cancels all running steps and drops their pending results. */
  function cancelAll(): void {
    beginStep();
    held.active = null;
    offers.context = null;
    press = null;
    taps.drop();
  }

  /** Handles a change of the signed-in player. */
  function followSession(): void {
    const bearer = token.get();
    if (bearer === held.bearer && epoch > 0) return;
    held = newSession(bearer);
    cancelAll();
    const marker = memory.marker();
    if (marker && marker.sessionRef !== tokenId(bearer)) {
      memory.forgetMarker();
      void clear(marker.generation, claimed);
    }
    if (device) showLastKnown();
  }

  /**
   * Stops showing messages of a registration. If that fails, it is retried at the next start, when
   * the network returns, and before the next registration.
   */
  function clear(generation: string | null, revision: string | null): Promise<boolean> {
    const leftover = { generation, revision };
    memory.keepLeftover(leftover);
    clearing = clearing.then(() => clearNow(leftover));
    return clearing;
  }

  async function clearNow(leftover: PushLeftover): Promise<boolean> {
    const { generation, revision } = leftover;
    const newer = memory.marker() ?? memory.pending();
    // The Android shell has only one address, which a newer registration now uses.
    const isTaken = !device?.isWeb && newer !== null && newer.generation !== generation;
    try {
      if (device && !isTaken) await withTimeout(CLEAR_MS, clearDevice(device, leftover));
    } catch {
      return false;
    }
    const kept = memory.leftover();
    if (kept?.generation === generation && kept.revision === revision) memory.keepLeftover(null);
    if (claimed === revision) claimed = null;
    return true;
  }

  async function clearDevice(
    from: PushDevice,
    { generation, revision }: PushLeftover,
  ): Promise<void> {
    await from.clear(generation, revision);
    const isInUse = memory.marker() || memory.pending() || state.get().status === "enabling";
    if (!isInUse) await from.unsubscribe();
  }

  async function clearLeftoversNow(): Promise<void> {
    await clearing;
    const kept = memory.leftover();
    if (kept) await clear(kept.generation, kept.revision);
  }

  /**
   * Called even if the account isn't loaded, for example while a game on this device is open,
   * because a tapped notification must still be handled.
   */
  function listen(to: PushDevice): boolean {
    if (isListening) return true;
    try {
      to.listen(taps.hear, () => {
        if (state.get().status === "enabled") void sync();
      });
    } catch {
      return false;
    }
    isListening = true;
    const marker = memory.marker();
    if (marker) void taps.take(marker, to);
    return true;
  }

  /** Shows the reason and returns false if this device can't be registered. */
  async function isReady(): Promise<boolean> {
    if (!device) return false;
    const obstacle = await device.prepare(() => void sync()).catch(() => "unavailable" as const);
    if (obstacle) {
      show(obstacle);
      return false;
    }
    if (!listen(device)) {
      show("error", "generic");
      return false;
    }
    await clearLeftoversNow();
    const isUnowned = () => !memory.marker() && !memory.pending();
    const foreign = isUnowned() ? await device.shown().catch(() => null) : null;
    if (foreign && isUnowned()) await clear(foreign, null);
    return true;
  }

  /** Shows the reason and returns null if the server can't send push messages. */
  async function readServer(isLive: () => boolean): Promise<PushServerState | null> {
    const { state: now } = await server.read();
    if (!isLive()) return null;
    if (now?.available) return now;
    if (!now) show("error", "generic");
    else show(device?.isWeb && !now.applicationServerKey ? "notConfigured" : "unavailable");
    return null;
  }

  async function sync(): Promise<void> {
    followSession();
    if (!device || !held.signedIn || held.setting === null || isBusy()) return;
    const isLive = beginStep();
    if (["error", "unavailable"].includes(state.get().status)) show("checking");
    if (!(await isReady()) || !isLive()) return;
    const now = await readServer(isLive);
    if (!now) return;
    const marker = memory.marker();
    if (!marker || isStopped()) return enableByItself(device, now, isLive);
    if (!now.registered || now.generation !== marker.generation) {
      held.blocked = true;
      show("error", memory.forgetMarker() ? "changed" : "storage");
      await clear(marker.generation, claimed);
      return;
    }
    held.active = marker.generation;
    void taps.take(marker, device);
    const address = await device.existing(now.applicationServerKey).catch(() => null);
    const isSame = address && (await addressMark(world, address.text)) === marker.address;
    if (!isLive()) return;
    if (isSame) show("enabled");
    else await register(device, { now });
  }

  /** Registers without a click if the player has allowed notifications before. */
  async function enableByItself(
    to: PushDevice,
    now: PushServerState,
    isLive: () => boolean,
  ): Promise<void> {
    if (!isWanted()) return show("disabled");
    const permission = await to.permission();
    if (!isLive()) return;
    offers.undecided = permission === "undecided";
    isDeferred = offers.paused;
    if (permission === "denied") return show("denied");
    if (permission === "undecided" || isDeferred) return show("disabled");
    const hasRun = await world.runInOneTab(async () => {
      if (isLive() && !memory.marker()) await register(to, { now, isQuiet: true });
    });
    if (!hasRun && isLive()) show("disabled");
  }

  interface RegisterOptions {
    now?: PushServerState;
    /** The player's answer to the permission prompt. */
    pressed?: Promise<string>;
    /** For automatic attempts: a failure shows "disabled" instead of an error. */
    isQuiet?: boolean;
  }

  async function register(
    to: PushDevice,
    { now, pressed, isQuiet }: RegisterOptions,
  ): Promise<void> {
    const isLive = beginStep();
    const earlier = memory.marker()?.generation ?? null;
    let revision: string | null = null;
    show("enabling");
    try {
      if (!(await isReady())) return;
      const permission = await (pressed ?? to.permission());
      if (!isLive()) return;
      offers.undecided = permission === "undecided";
      if (permission !== "granted") {
        if (memory.choice() === null) memory.choose("asked");
        show("denied", memory.forgetMarker() ? null : "storage");
        await clear(earlier, claimed);
        return;
      }
      const known = now ?? (await readServer(isLive));
      if (!known) return;
      const attempt = {
        bearer: held.bearer,
        now: known,
        isPressed: pressed !== undefined,
        isLive,
        claimed(id: string | null) {
          revision = id;
          if (isLive()) claimed = id;
        },
      };
      held.active = await registerDevice({ ...world, device: to }, attempt);
      show("enabled");
    } catch (error) {
      if (isLive()) {
        held.blocked = true;
        memory.forgetMarker();
        if (isQuiet) show("disabled");
        else show("error", error instanceof PushFault ? error.reason : "generic");
      }
      await clear(earlier, revision);
    }
  }

  async function enable(turnOn?: () => Promise<boolean>): Promise<void> {
    followSession();
    const { bearer, signedIn, setting } = held;
    if (!device || !signedIn || setting === null || isBusy() || !(setting || turnOn)) return;
    const permission = device.askPermission();
    held.blocked = false;
    held.stop = memory.stop();
    memory.choose("asked");
    offers.context = null;
    if (setting || !turnOn) return register(device, { pressed: permission });
    const mine = { bearer, permission, at: world.now() };
    press = mine;
    // `setContext` continues the registration when the setting has arrived.
    if (!(await turnOn()) && press === mine) press = null;
  }

  async function disable(explicit = false): Promise<void> {
    followSession();
    if (!device) return;
    const generation = held.active ?? memory.marker()?.generation ?? null;
    cancelAll();
    const isLive = beginStep();
    held.blocked = true;
    const stored = [memory.forgetMarker()];
    if (explicit) stored.push(memory.renewStop(world.newId()), memory.choose("off"));
    const isStored = !stored.includes(false);
    const isKnown = generation !== null || claimed !== null;
    if (isKnown) show("disabling");
    const [isCleared, isRemoved] = await Promise.all([
      !isKnown || clear(generation, claimed),
      generation === null || removeFromServer(generation),
    ]);
    if (!isLive()) return;
    if (!isStored) show("error", "storage");
    else if (isCleared && isRemoved) show("disabled");
    else show("error", "generic");
    // Push messages are wanted again, but `sync` does nothing while this is running.
    if (!held.blocked) void sync();
  }

  async function removeFromServer(generation: string): Promise<boolean> {
    const { status, state: left } = await server.remove(world.newId(), generation, held.bearer);
    if (left || status !== 409) return left !== null;
    // A running registration was faster. Unless another tab has turned push messages on again,
    // remove that one too.
    const { state: now } = await server.read();
    if (!now?.registered || !now.generation) return now !== null;
    if (memory.marker()) return true;
    return (await server.remove(world.newId(), now.generation, held.bearer)).state !== null;
  }

  function setContext(signedIn: boolean, setting: boolean | null): void {
    followSession();
    const before = { ...held };
    held.signedIn = signedIn && held.bearer !== null;
    if (!device) return;
    if (memory.marker()) listen(device);
    if (!held.signedIn) {
      held.active = null;
      if (!before.signedIn) return;
      beginStep();
      showLastKnown();
      return;
    }
    if (setting === null) return;
    held.setting = setting;
    if (!setting) {
      if (memory.marker() || before.active || isBusy()) void disable();
      else if (before.setting !== false) void sync();
      return;
    }
    if (before.setting === false) held.blocked = false;
    const pressed = press;
    press = null;
    const isWaitedFor = pressed && world.now() - pressed.at < PRESS_LASTS_MS;
    const isNews = !before.signedIn || before.setting !== true;
    if (isWaitedFor) void register(device, { pressed: pressed.permission });
    else if (isNews || (memory.marker() && !held.active)) void sync();
  }

  function canOffer(bearer: string | null, context: OfferContext = "social"): boolean {
    followSession();
    const isTheirs = bearer !== null && bearer === held.bearer && isWanted();
    return isTheirs && mayOffer(state.get().status, context, memory);
  }

  if (device) token.subscribe(followSession);
  followSession();
  // The Android shell has only one page, so a pending registration was left by a page that closed
  // before it finished.
  const left = device?.isWeb === false ? memory.pending() : null;
  if (left) {
    memory.forgetPending(left);
    memory.keepLeftover({ generation: left.generation, revision: null });
  }
  if (device) void clearLeftoversNow();
  return {
    state,
    taps,
    async clearLeftovers() {
      // A running registration clears old ones itself.
      if (state.get().status !== "enabling") await clearLeftoversNow();
    },
    setContext,
    sync,
    enable,
    disable,
    resume() {
      held.blocked = false;
      void sync();
    },
    canOffer,
    offer(bearer, context = "social") {
      if (!canOffer(bearer, context)) return;
      offers.context = context;
      showAgain();
    },
    async acceptOffer() {
      if (state.get().status === "enabled") {
        offers.context = null;
        memory.choose("asked");
        showAgain();
        return true;
      }
      await enable();
      return state.get().status === "enabled";
    },
    dismissOffer(remember = true) {
      offers.context = null;
      if (remember) memory.choose("dismissed");
      showAgain();
    },
    pauseOffers(paused) {
      offers.paused = paused;
      showAgain();
      if (!paused && isDeferred) void sync();
    },
    followOtherTab() {
      if (!device) return;
      const isOurs = memory.marker()?.sessionRef === tokenId(held.bearer);
      // The other tab has turned push messages on again.
      if (isOurs && memory.choice() !== "off") held.stop = memory.stop();
      if (!isStopped()) return void sync();
      cancelAll();
      void clear(null, claimed);
      show("disabled");
    },
  };
}
