import { useRef, useState } from "react";

export interface TableMenu {
  open: boolean;
  setOpen(open: boolean): void;
  /** Closes the menu, and calls `act` once its animation has finished. */
  closeThen(act: () => void): void;
  showRules(): void;
  /** For the sheet's `onClosed`. */
  afterClose(): void;
}

/** State of a table's options menu. `openRules` opens the game's guide. */
export function useTableMenu(openRules: () => void): TableMenu {
  const [open, setOpen] = useState(false);
  const next = useRef<(() => void) | null>(null);
  function closeThen(act: () => void): void {
    next.current = act;
    setOpen(false);
  }
  return {
    open,
    setOpen,
    closeThen,
    showRules: () => closeThen(openRules),
    afterClose() {
      const act = next.current;
      next.current = null;
      act?.();
    },
  };
}
