import { useState } from "react";

export interface TableMenu {
  open: boolean;
  setOpen(open: boolean): void;
  /** Closes the menu and opens the guide once it has gone. */
  showRules(): void;
  /** For the sheet's `onClosed`. */
  afterClose(): void;
}

/** The options menu of a table; `run` opens the game's guide. */
export function useTableMenu(run: () => void): TableMenu {
  const [state, setState] = useState<"closed" | "open" | "rules">("closed");
  return {
    open: state === "open",
    setOpen: (open) => setState(open ? "open" : "closed"),
    showRules: () => setState("rules"),
    afterClose() {
      if (state !== "rules") return;
      setState("closed");
      run();
    },
  };
}
