import { type Clock, systemClock } from "../clock";
import { isBrowserOffline } from "../connection/connectivityContext";
import { listenTo } from "../events";
import { readSiteAddress } from "../siteAddress";
import { createStore, type Store } from "../store";
import { editedFieldsChanged, trackEditedFields } from "./editedFields";
import { onHoldReleased, updateHeld } from "./updateHolds";
import {
  NATIVE_BUILD,
  pageBuild,
  removeUpdateMarker,
  type UpdateMarker,
  writeUpdateMarker,
} from "./updateMarker";

/** `ready`: a new version waits for a moment in which a reload disturbs nobody. */
export type WebUpdateState = "current" | "ready" | "applying";

/** Where the player is, and whether a reload would bring them back there. */
export interface UpdateRestoreTarget {
  target: string;
  restorable: boolean;
}

/** Whether a reload helps a screen that could not load its data. */
export type ResumeDecision = "reloading" | "stay" | "offline";

export interface UpdateApplier {
  state: Pick<Store<WebUpdateState>, "get" | "subscribe">;
  /** Names who knows where the player is; answers how to withdraw. */
  setUpdateRestoreTarget(provider: () => UpdateRestoreTarget): () => void;
  /** Updates on the way to another screen, when allowed. True: the page is about to reload. */
  applyUpdateOnNavigation(target: string, restorable: boolean): boolean;
  /** Looks for an update and applies it now, when allowed. True: the page is reloading. */
  applyWaitingUpdate(): Promise<boolean>;
  /** For a screen that has lost its way: reloads where it is, if that can help. */
  resumeUpdateDecision(): Promise<ResumeDecision>;
  /** Applies what is ready when the running handlers have ended, if that moment allows it. */
  scheduleApplyAttempt(): void;
  cancelApplyAttempt(): void;
  /** A bundle that the shell has downloaded; `apply` switches to it. */
  offerNativeBundle(apply: () => Promise<void>): void;
  /** Takes the offer back; false when it is too late. */
  withdrawNativeBundle(): boolean;
  canApplyUpdate(): boolean;

  /** For the watcher that looks for new builds: */
  updates: {
    /** How `applyWaitingUpdate` looks for an update. */
    setCheck(check: () => Promise<boolean>): void;
    /** How the site's own build is read; null when that takes too long, a failure without a site. */
    setLiveBuild(read: () => Promise<string | null>): void;
    /** The new build that is ready to be applied; null: the page is up to date. */
    announce(build: string | null): void;
    readyBuild(): string | null;
    nativeOffered(): boolean;
    /** Raised by every apply: a check begun under an older one throws its result away. */
    generation(): number;
    restoreTarget(): UpdateRestoreTarget;
  };
}

/** What applying an update touches. */
export interface UpdateWorld {
  clock: Clock;
  build: string | null;
  online(): boolean;
  /** Online, visible, nothing in flight and nothing typed. */
  undisturbed(): boolean;
  /** Settles when the screen has been painted. */
  painted(): Promise<void>;
  mark(marker: UpdateMarker | null): void;
  reload(target: string): void;
}

const applier = createUpdateApplier({
  clock: systemClock,
  build: pageBuild(),
  online: () => !isBrowserOffline(),
  undisturbed: () =>
    !isBrowserOffline() &&
    document.visibilityState === "visible" &&
    !updateHeld() &&
    !editedFieldsChanged(),
  async painted() {
    await nextFrame();
    await nextFrame();
  },
  mark: (marker) => (marker ? writeUpdateMarker(marker) : removeUpdateMarker()),
  reload: (target) => reloadAt(target),
});

export const {
  state: updateState,
  setUpdateRestoreTarget,
  applyUpdateOnNavigation,
  applyWaitingUpdate,
  resumeUpdateDecision,
  scheduleApplyAttempt,
  offerNativeBundle,
  withdrawNativeBundle,
  canApplyUpdate,
  updates,
} = applier;

onHoldReleased(scheduleApplyAttempt);

/** Keeps watch for the moment in which a ready update may be applied. Answers how to stop. */
export function startUpdateApplier(): () => void {
  const stops = [
    trackEditedFields(scheduleApplyAttempt),
    listenTo(window, "online", scheduleApplyAttempt),
  ];
  return () => {
    for (const stop of stops) stop();
    applier.cancelApplyAttempt();
  };
}

const NATIVE_FALLBACK_MS = 45_000;

export function createUpdateApplier(world: UpdateWorld): UpdateApplier {
  const home = (): UpdateRestoreTarget => ({ target: "/", restorable: true });
  const state = createStore<WebUpdateState>("current");
  let restoreTarget = home;
  let readyBuild: string | null = null;
  let applyNative: (() => Promise<void>) | null = null;
  let generation = 0;
  let running: Promise<boolean> | null = null;
  let check = async () => state.get() === "ready";
  let liveBuild = async (): Promise<string | null> => null;
  let deciding: Promise<ResumeDecision> | null = null;
  let cancelApplyAttempt = () => {};

  function scheduleApplyAttempt(): void {
    cancelApplyAttempt();
    cancelApplyAttempt = world.clock.after(0, () => {
      const { target, restorable } = restoreTarget();
      applyWhenAllowed(target, restorable);
    });
  }

  function applyWhenAllowed(target: string, restorable: boolean): boolean {
    const allowed = state.get() === "ready" && restorable && world.undisturbed();
    if (allowed) void applyBuild(target);
    return allowed;
  }

  function applyBuild(target: string): Promise<boolean> {
    // Kept after it has settled: until the page goes, the answer stays that it is going.
    if (state.get() !== "applying" || !running) running = apply(target);
    return running;
  }

  async function apply(target: string): Promise<boolean> {
    generation += 1;
    const begun = generation;
    const before = restoreTarget().target;
    state.set("applying");
    // The splash has to stand on the screen before the page goes.
    await world.painted();
    if (generation !== begun) return false;

    const now = restoreTarget();
    const moved = now.target !== before;
    if (moved || !now.restorable || !world.undisturbed()) {
      state.set("ready");
      if (moved) scheduleApplyAttempt();
      return false;
    }
    if (applyNative) {
      switchBundle(applyNative, target);
    } else {
      if (readyBuild) world.mark({ build: readyBuild, at: world.clock.now() });
      world.reload(target);
    }
    return true;
  }

  /** The shell replaces the page when it succeeds; the player must not wait for one that does not. */
  function switchBundle(apply: () => Promise<void>, target: string): void {
    const begun = generation;
    const giveUp = () => {
      cancelFallback();
      if (generation !== begun || state.get() !== "applying") return;
      world.mark(null);
      applyNative = null;
      state.set("current");
    };
    const cancelFallback = world.clock.after(NATIVE_FALLBACK_MS, giveUp);
    world.mark({ build: NATIVE_BUILD, at: world.clock.now(), target });
    Promise.resolve().then(apply).catch(giveUp);
  }

  async function decideResume(): Promise<ResumeDecision> {
    const { target, restorable } = restoreTarget();
    const mayReload = () => {
      const now = restoreTarget();
      return now.restorable && now.target === target && world.undisturbed();
    };
    if (!restorable || !world.undisturbed()) return world.online() ? "stay" : "offline";
    let live: string | null;
    try {
      live = await liveBuild();
    } catch {
      return "offline";
    }
    if (!live || !mayReload()) return "stay";
    if (world.build && live !== world.build) {
      return (await check()) && mayReload() && (await applyBuild(target)) ? "reloading" : "stay";
    }
    world.reload(target);
    return "reloading";
  }

  return {
    state,
    async resumeUpdateDecision() {
      if (state.get() === "applying") return (await running) ? "reloading" : "stay";
      deciding ??= decideResume().finally(() => {
        deciding = null;
      });
      return deciding;
    },
    setUpdateRestoreTarget(provider) {
      restoreTarget = provider;
      return () => {
        if (restoreTarget === provider) restoreTarget = home;
      };
    },
    applyUpdateOnNavigation: applyWhenAllowed,
    async applyWaitingUpdate() {
      if (state.get() === "applying") return running ?? false;
      if (!(await check())) return false;
      const { target, restorable } = restoreTarget();
      return restorable && world.undisturbed() ? applyBuild(target) : false;
    },
    scheduleApplyAttempt,
    cancelApplyAttempt: () => cancelApplyAttempt(),
    offerNativeBundle(apply) {
      applyNative = apply;
      if (state.get() === "current") {
        readyBuild = null;
        state.set("ready");
      }
      scheduleApplyAttempt();
    },
    withdrawNativeBundle() {
      if (!applyNative) return true;
      if (state.get() === "applying") return false;
      applyNative = null;
      if (readyBuild === null) state.set("current");
      return true;
    },
    canApplyUpdate: () => world.undisturbed(),
    updates: {
      setCheck(next) {
        check = next;
      },
      setLiveBuild(read) {
        liveBuild = read;
      },
      announce(build) {
        readyBuild = build;
        state.set(build === null ? "current" : "ready");
      },
      readyBuild: () => readyBuild,
      nativeOffered: () => applyNative !== null,
      generation: () => generation,
      restoreTarget: () => restoreTarget(),
    },
  };
}

/** Replaces the page by a fresh one at this address of the site. */
export function reloadAt(target: string): void {
  const address = new URL(readSiteAddress(target) ?? "/", location.origin);
  const samePage = address.pathname + address.search === location.pathname + location.search;
  if (!samePage || address.hash) location.replace(address);
  // Where only the part after the # changes, nothing is loaded; and whoever comes to the start without
  // being reloaded is taken for somebody new.
  if (samePage) location.reload();
}

function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    if (typeof requestAnimationFrame === "function") requestAnimationFrame(() => resolve());
    else setTimeout(resolve, 16);
  });
}
