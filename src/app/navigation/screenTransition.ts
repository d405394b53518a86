import { type Clock, systemClock } from "@/core/clock";
import type { NavigationAction } from "@/navigation/memoryHistory";
import { prefersReducedMotion } from "@/ui/foundations/motion";
import { movePicturesUntilPressed } from "./pressedPictures";
import { hasTabBar, NAV_TABS, tabAtRoot, tabOfPath } from "./tabs";

/** How one screen gives way to the next. */
export type ScreenMotion = "push" | "pop" | "tab-forward" | "tab-back";

export interface ScreenMove {
  action: NavigationAction;
  /** Addresses of the screen on show and of the next one. */
  from: string;
  to: string;
  /** Of the next location. */
  key: string;
  /** Shows the next screen. */
  commit(): void;
}

/** Null where the next screen simply takes the place. */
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

interface PictureTransition {
  finished: Promise<unknown>;
  skipTransition(): void;
}

/** What moving between screens touches. */
export interface TransitionWorld {
  clock: Clock;
  /** Lets the browser move pictures of both screens; null where it cannot or should not. */
  startPictures(): ((update: () => Promise<void>) => PictureTransition) | null;
  /** Attributes of the page's root element, which the styles go by. */
  marks: DOMStringMap;
}

/** The next screen has this long to appear before the browser's pictures are given up. */
const SCREEN_WAIT_MS = 300;
const MOTIONS_KEPT = 16;

export function createScreenTransitions({ clock, startPictures, marks }: TransitionWorld) {
  let byTab = false;
  let moves = 0;
  /** The move whose marks the page carries. */
  let marked = 0;
  let waiting: { key: string; finish(): void } | null = null;
  /** Location keys of screens that have to move in by themselves. */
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
    const pictures = motion && startPictures();
    if (pictures) {
      movePictures(move, motion, pictures);
    } else {
      if (motion) remember(move.key, motion);
      move.commit();
    }
  }

  function movePictures(
    { from, to, key, commit }: ScreenMove,
    motion: ScreenMotion,
    pictures: NonNullable<ReturnType<TransitionWorld["startPictures"]>>,
  ): void {
    const mine = moves;
    marked = mine;
    marks.screenMotion = motion;
    if (hasTabBar(pathOf(from)) && hasTabBar(pathOf(to))) delete marks.screenChrome;
    else marks.screenChrome = "moves";
    motions.delete(key);

    const transition = pictures(() => {
      commit();
      // The browser asks late: the player may already be on the way to yet another screen.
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
    /** The screen of this location is on the page. */
    screenShown(key: string): void {
      if (waiting?.key === key) waiting.finish();
    },
    /** How this location's screen has to move in by itself; null: not at all. Answered once. */
    takeMotion(key: string): ScreenMotion | null {
      const motion = motions.get(key) ?? null;
      motions.delete(key);
      return motion;
    },
    /** The next navigation, if it comes at once, is one between tabs. */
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
  startPictures: () => {
    const possible = "startViewTransition" in document && !prefersReducedMotion();
    return possible ? movePicturesUntilPressed : null;
  },
  marks: globalThis.document?.documentElement.dataset ?? {},
});
