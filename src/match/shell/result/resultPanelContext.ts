import { createContext, useContext } from "react";

/** What a receipt can do with the panel that it stands in. */
export interface ResultPanel {
  /** The receipt cell whose details are shown in place of the summary. */
  details: string | null;
  openDetails(cell: string): void;
  closeDetails(): void;
  /** Brings a folded panel back. */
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
