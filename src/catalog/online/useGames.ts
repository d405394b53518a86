import { createContext, useContext, useMemo } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { type GameCard, gameCard } from "../gameCard";
import { catalogGames } from "../games";
import type { GameProfile } from "./gameProfile";

/** The server's list of games, and the state of loading it. */
export interface GamesState {
  profiles: readonly GameProfile[];
  byId: ReadonlyMap<string, GameProfile>;
  /** True while the first list is loading. */
  loading: boolean;
  /** True while a newer list is loading. */
  refreshing: boolean;
  failed: boolean;
  /** True while failed requests are retried automatically. */
  recovering: boolean;
  retryAvailable: boolean;
  reload(): void;
}

export const GamesContext = createContext<GamesState | null>(null);

export function useGames(): GamesState {
  const games = useContext(GamesContext);
  if (games === null) throw new Error("useGames() used outside <GamesProvider>");
  return games;
}

export function useGameProfile(gameId: string | null): GameProfile | undefined {
  return useGames().byId.get(gameId ?? "");
}

/** The games of the server's list as cards. */
export function useGameCards(): { cards: readonly GameCard[] } & Omit<
  GamesState,
  "profiles" | "byId"
> {
  const { profiles, byId: _, ...state } = useGames();
  const language = useLanguage();
  const cards = useMemo(
    () => profiles.map((offer) => gameCard(catalogGames.get(offer.id)!, language, offer)),
    [profiles, language],
  );
  return { cards, ...state };
}

/**
 * Returns a function that translates a game's id into its name. It also works before the server's
 * list has loaded, and returns unknown ids unchanged.
 */
export function useGameNames(): (gameId: string | null) => string | null {
  const { byId } = useGames();
  const language = useLanguage();
  return (gameId) =>
    gameId && ((byId.get(gameId) ?? catalogGames.get(gameId))?.names[language] ?? gameId);
}
