import { createContext, useContext } from "react";
import type { AppLocation, MemoryHistory } from "./memoryHistory";

export const HistoryContext = createContext<MemoryHistory | null>(null);

/** The location of the visible screen. */
export const LocationContext = createContext<AppLocation | null>(null);

/** Values of the route's `:name` segments. Unknown game ids are omitted. */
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

/** Null if the route has no game, or an unknown one. */
export function useRouteGameId(): string | null {
  return useRouteParams().gameId ?? null;
}

function needed<T>(value: T | null): T {
  if (value === null) throw new Error("Screens stand inside <AppRouter>");
  return value;
}
