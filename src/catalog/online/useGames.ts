import { createContext, useContext, useMemo } from "react";
import { useLanguage } from "@/i18n/useFormats";
import { gameArtwork } from "../gameArtwork";
import type { GameCategory } from "../games";
import type { PlayerCapacity } from "../playerCountText";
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

/** A game of the server's list, as lists show it. */
export interface GameCard {
  id: string;
  title: string;
  names: { fa: string; en: string };
  subtitleKey: string;
  artwork: string;
  iconArtwork: string;
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  categories: readonly GameCategory[];
  featured: boolean;
  available: boolean;
  /** The game has a queue and standings, whether or not they are open now. */
  ranked: boolean;
  popularity: number | null;
}

export function useGameCards(): { cards: readonly GameCard[] } & Omit<
  GamesState,
  "profiles" | "byId"
> {
  const { profiles, byId: _, ...state } = useGames();
  const language = useLanguage();
  const cards = useMemo(() => profiles.map((game) => cardOf(game, language)), [profiles, language]);
  return { cards, ...state };
}

/** Names a game in the shown language; a game that the server does not list keeps its id. */
export function useGameNames(): (gameId: string | null) => string | null {
  const { byId } = useGames();
  const language = useLanguage();
  return (gameId) => (gameId === null ? null : (byId.get(gameId)?.names[language] ?? gameId));
}

export function cardOf(game: GameProfile, language: "fa" | "en"): GameCard {
  const { id, names, modes, presentation } = game;
  return {
    id,
    title: names[language],
    names,
    subtitleKey: `${presentation.hubKey}.cardSubtitle`,
    artwork: gameArtwork(presentation.artwork),
    iconArtwork: gameArtwork(presentation.artwork, "icon"),
    capacity: game.capacity,
    roomSeatCounts: modes.includes("room") ? game.roomSeatCounts : [],
    localSeatCounts: modes.includes("local") ? game.localSeatCounts : [],
    categories: presentation.categories,
    featured: presentation.featured,
    available: game.availability.available,
    ranked: game.online !== null,
    popularity: game.popularity,
  };
}
