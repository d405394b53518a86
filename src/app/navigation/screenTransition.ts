import { type Clock, systemClock } from "@/core/clock";
import type { NavigationAction } from "@/navigation/memoryHistory";
import { prefersReducedMotion } from "@/ui/foundations/motion";
import { startInterruptibleTransition } from "./interruptibleTransition";
import { hasTabBar, NAV_TABS, tabAtRoot, tabOfPath } from "./tabs";

/** How the next screen enters. The tab motions depend on the order of the tabs. */
export type ScreenMotion = "push" | "pop" | "tab-forward" | "tab-back";

export interface ScreenMove {
  action: NavigationAction;
  /** Addresses of the current and the next screen. */
  from: string;
  to: string;
  /** Key of the next location. */
  key: string;
  /** Renders the next screen. */
  commit(): void;
}

/**
 * Returns null if the screen changes without an animation. `byTab` is true if the player pressed a
 * tab.
 */
export function screenMotionOf(
  { action, from, to }: Pick<ScreenMove, "action" | "from" | "to">,
  byTab: boolean,
): ScreenMotion | null {
  const [source, target] = [pathOf(from), pathOf(to)];
  if (action === "REPLACE" || source === target) return null;
  const fromTab = byTab && tabOfPath(source);
  const toTab = byTab && tabAtRoot(target);
  if (!fromTab || !toTab) return action === "POP" ? "pop" : "push";
  if (fromTab === toTab) return "pop";
  const placeOf = (id: string) => NAV_TABS.findIndex((tab) => tab.id === id);
  return placeOf(toTab) > placeOf(fromTab) ? "tab-forward" : "tab-back";
}

const pathOf = (address: string) => address.split(/[?#]/, 1)[0] as string;

interface RunningTransition {
  finished: Promise<unknown>;
  skipTransition(): void;
}

/** Dependencies, so that tests can replace them. */
export interface TransitionWorld {
  clock: Clock;
  /**
   * Returns a function that starts a view transition, or null if the browser can't, or the player
   * prefers reduced motion.
   */
  viewTransition(): ((update: () => Promise<void>) => RunningTransition) | null;
  /** Data attributes of the root element, used by the style sheets. */
  marks: DOMStringMap;
}

/** If the next screen takes longer to render, the view transition is skipped. */
const SCREEN_WAIT_MS = 300;
const MOTIONS_KEPT = 16;

export function createScreenTransitions({ clock, viewTransition, marks }: TransitionWorld) {
  let byTab = false;
  let moves = 0;
  /** Number of the navigation that has set `marks`. */
  let marked = 0;
  let waiting: { key: string; finish(): void } | null = null;
  /** Motions of screens that `ScreenViewport` must animate, by location key. */
  const motions = new Map<string, ScreenMotion>();

  function remember(key: string, motion: ScreenMotion): void {
    motions.delete(key);
    motions.set(key, motion);
    if (motions.size > MOTIONS_KEPT) motions.delete(motions.keys().next().value as string);
  }

  function start(move: ScreenMove): void {
    waiting?.finish();
    const motion = screenMotionOf(move, byTab);
    byTab = false;
    moves += 1;
    const startTransition = motion && viewTransition();
    if (startTransition) {
      animate(move, motion, startTransition);
    } else {
      if (motion) remember(move.key, motion);
      move.commit();
    }
  }

  function animate(
    { from, to, key, commit }: ScreenMove,
    motion: ScreenMotion,
    startTransition: NonNullable<ReturnType<TransitionWorld["viewTransition"]>>,
  ): void {
    const mine = moves;
    marked = mine;
    marks.screenMotion = motion;
    if (hasTabBar(pathOf(from)) && hasTabBar(pathOf(to))) delete marks.screenChrome;
    else marks.screenChrome = "moves";
    motions.delete(key);

    const transition = startTransition(() => {
      commit();
      // The browser calls this late: the player may already have navigated again.
      if (moves !== mine) return Promise.resolve();
      return new Promise<void>((resolve) => {
        const cancel = clock.after(SCREEN_WAIT_MS, () => {
          remember(key, motion);
          transition.skipTransition();
          finish();
        });
        const finish = () => {
          cancel();
          waiting = null;
          resolve();
        };
        waiting = { key, finish };
      });
    });
    const clear = () => {
      if (marked !== mine) return;
      delete marks.screenMotion;
      delete marks.screenChrome;
    };
    transition.finished.then(clear, clear);
  }

  return {
    start,
    /** Must be called when the screen of this location has been rendered. */
    screenShown(key: string): void {
      if (waiting?.key === key) waiting.finish();
    },
    /**
     * Returns the motion with which `ScreenViewport` must animate this location, or null. Returns
     * it only once.
     */
    takeMotion(key: string): ScreenMotion | null {
      const motion = motions.get(key) ?? null;
      motions.delete(key);
      return motion;
    },
    /** Must be called right before navigating to a tab. */
    markTabNavigation(): void {
      byTab = true;
      queueMicrotask(() => {
        byTab = false;
      });
    },
  };
}

export const screenTransitions = createScreenTransitions({
  clock: systemClock,
  viewTransition: () => {
    const possible = "startViewTransition" in document && !prefersReducedMotion();
    return possible ? startInterruptibleTransition : null;
  },
  marks: globalThis.document?.documentElement.dataset ?? {},
});
