import { createContext } from "react";

/** Where notices show on a table that fills the screen: a slot in the bar at its top. */
export interface TopbarNoticeSlot {
  /** The slot, once the bar is there. */
  target: HTMLElement | null;
  mount: (element: HTMLElement | null) => void;
}

/** Null outside a fitted stage: notices then show in place. */
export const TopbarNoticeContext = createContext<TopbarNoticeSlot | null>(null);
