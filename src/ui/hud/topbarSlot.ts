import { createContext } from "react";

/** The place in the top bar where notices of a full-screen table are rendered. */
export interface TopbarNoticeSlot {
  /** Null until the bar has mounted. */
  target: HTMLElement | null;
  mount: (element: HTMLElement | null) => void;
}

/** Null outside of a stage with `fit`; notices are then rendered in place. */
export const TopbarNoticeContext = createContext<TopbarNoticeSlot | null>(null);
