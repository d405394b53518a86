import { createContext, useContext, useMemo } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { type GameCard, gameCard } from "../gameCard";
import { catalogGames } from "../games";
import type { GameProfile } from "./gameProfile";

/** What the server offers now, and how well this client knows it. */
export interface GamesState {
  profiles: readonly GameProfile[];
  byId: ReadonlyMap<string, GameProfile>;
  /** The first list is on its way. */
  loading: boolean;
  /** A newer list is on its way. */
  refreshing: boolean;
  failed: boolean;
  /** Failed reads are tried again without being asked. */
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

/** The games of the server's list, as lists show them. */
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

/** Names a game in the shown language, also while the server's list is on its way; an unknown one keeps its id. */
export function useGameNames(): (gameId: string | null) => string | null {
  const { byId } = useGames();
  const language = useLanguage();
  return (gameId) =>
    gameId && ((byId.get(gameId) ?? catalogGames.get(gameId))?.names[language] ?? gameId);
}
