import { createContext, useContext } from "react";
import type { AppLocation, MemoryHistory } from "./memoryHistory";

/** The application's way through its screens. */
export const HistoryContext = createContext<MemoryHistory | null>(null);

/** Where the screen on show stands. */
export const LocationContext = createContext<AppLocation | null>(null);

/** What the `:name` segments of the open route hold; a game id that no game has is left out. */
export const RouteParamsContext = createContext<RouteParams>({});

export type RouteParams = Readonly<Record<string, string>>;

export function useAppHistory(): MemoryHistory {
  return needed(useContext(HistoryContext));
}

export function useAppLocation(): AppLocation {
  return needed(useContext(LocationContext));
}

export function useRouteParams(): RouteParams {
  return useContext(RouteParamsContext);
}

/** The game of the open route, or null where it names none that exists. */
export function useRouteGameId(): string | null {
  return useRouteParams().gameId ?? null;
}

function needed<T>(value: T | null): T {
  if (value === null) throw new Error("Screens stand inside <AppRouter>");
  return value;
}
