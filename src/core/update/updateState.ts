import { type Clock, systemClock } from "../clock";
import { isBrowserOffline } from "../connection/connectivityContext";
import { readSiteAddress } from "../siteAddress";
import { createStore, type Store } from "../store";
import { editedFieldsChanged } from "./editedFields";
import { onHoldReleased, updateHeld } from "./updateHolds";
import {
  NATIVE_BUILD,
  pageBuild,
  removeUpdateMarker,
  type UpdateMarker,
  writeUpdateMarker,
} from "./updateMarker";

/** `ready`: a new version is applied as soon as a reload doesn't disturb the player. */
export type WebUpdateState = "current" | "ready" | "applying";

/** The current screen, and whether a reload would restore it. */
export interface UpdateRestoreTarget {
  target: string;
  restorable: boolean;
}

/** The result of trying to reload a screen that couldn't load its data. */
export type ResumeDecision = "reloading" | "stay" | "offline";

export interface UpdateApplier {
  state: Pick<Store<WebUpdateState>, "get" | "subscribe">;
  /** Sets the function that returns the current screen. Returns a function that removes it. */
  setUpdateRestoreTarget(provider: () => UpdateRestoreTarget): () => void;
  /**
   * Applies a ready update while another screen opens, if allowed. Returns true if the page is
   * about to reload.
   */
  applyUpdateOnNavigation(target: string, restorable: boolean): boolean;
  /**
   * Checks for an update and applies it now, if allowed. Resolves to true if the page is reloading.
   */
  applyWaitingUpdate(): Promise<boolean>;
  /** For a screen that failed to load: reloads the page if that may help. */
  resumeUpdateDecision(): Promise<ResumeDecision>;
  /** Applies a ready update after the current event handlers, if allowed. */
  scheduleApplyAttempt(): void;
  cancelApplyAttempt(): void;
  /** Offers a bundle that the shell has downloaded. `apply` switches to it. */
  offerNativeBundle(apply: () => Promise<void>): void;
  /** Returns false if the bundle is already being applied. */
  withdrawNativeBundle(): boolean;
  canApplyUpdate(): boolean;

  /** For the watcher that checks for new builds. */
  updates: {
    /** Sets how `applyWaitingUpdate` checks for an update. */
    setCheck(check: () => Promise<boolean>): void;
    /**
     * Sets how the deployed build is read: null if that times out, rejected if the site can't be
     * reached.
     */
    setLiveBuild(read: () => Promise<string | null>): void;
    /** Sets the new build that is ready to be applied; null if the page is up to date. */
    announce(build: string | null): void;
    readyBuild(): string | null;
    nativeOffered(): boolean;
    /** Incremented by every apply. A check that started before discards its result. */
    generation(): number;
    restoreTarget(): UpdateRestoreTarget;
  };
}

export interface UpdateWorld {
  clock: Clock;
  build: string | null;
  online(): boolean;
  /** Online, visible, no write in progress and no edited field. */
  undisturbed(): boolean;
  /** Resolves when the screen has been painted. */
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
  cancelApplyAttempt,
  offerNativeBundle,
  withdrawNativeBundle,
  canApplyUpdate,
  updates,
} = applier;

onHoldReleased(scheduleApplyAttempt);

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
    // Kept after it has resolved, so that later calls also return true until the page reloads.
    if (state.get() !== "applying" || !running) running = apply(target);
    return running;
  }

  async function apply(target: string): Promise<boolean> {
    generation += 1;
    const begun = generation;
    const before = restoreTarget().target;
    state.set("applying");
    // The splash screen must be visible before the page reloads.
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

  /**
   * If it succeeds, the shell replaces the page. If it fails or takes too long, the player
   * continues.
   */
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

/**
 * Opens this address of the site as a freshly loaded page. Keeps the state of the history entry, by
 * which `catchBrowserBack` recognises it.
 */
export function reloadAt(target: string): void {
  history.replaceState(history.state, "", readSiteAddress(target) ?? "/");
  location.reload();
}

function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    if (typeof requestAnimationFrame === "function") requestAnimationFrame(() => resolve());
    else setTimeout(resolve, 16);
  });
}
