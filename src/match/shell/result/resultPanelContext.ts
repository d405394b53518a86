import { createContext, useContext } from "react";

/** Lets a receipt control the result panel that contains it. */
export interface ResultPanel {
  /** The receipt whose details replace the summary, or null. */
  details: string | null;
  openDetails(cell: string): void;
  closeDetails(): void;
  /** Reopens the panel if it's hidden. */
  reveal(): void;
}

const ignore = () => {};

export const ResultPanelContext = createContext<ResultPanel>({
  details: null,
  openDetails: ignore,
  closeDetails: ignore,
  reveal: ignore,
});

export function useResultPanel(): ResultPanel {
  return useContext(ResultPanelContext);
}
