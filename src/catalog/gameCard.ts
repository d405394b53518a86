import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { isBuilt, isComing } from "./builtModes";
import { type CatalogEntry, type GameCategory, seatCountsOf } from "./games";
import type { GameProfile } from "./online/gameProfile";
import type { PlayerCapacity } from "./playerCountText";

/** A game as lists show it, with or without data from the server. */
export interface GameCard {
  id: string;
  title: string;
  names: { fa: string; en: string };
  subtitleKey: string;
  iconArtwork: string;
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  categories: readonly GameCategory[];
  /** A rank, starting with the most popular game. */
  popularity: number | null;
  /** True if new players see this game among the first. */
  featured: boolean;
  /** True if the server's list contains the game. */
  listed: boolean;
  /** Whether the game can be played now. Undefined without data from the server. */
  available?: boolean;
  /** True if the game has leaderboards. Online matches count for them while ranked play is on. */
  ranked: boolean;

  /* These fields come only from the client's own catalog: */
  catalogOrder: number;
  searchTerms: readonly string[];
  /** True if the game isn't finished yet. */
  coming: boolean;
  online: boolean;
  /** `solo` and `bot` refer to play on this device. */
  solo: boolean;
  bot: boolean;
}

/** `offer` is the server's data about the game, which takes precedence. */
export function gameCard(game: CatalogEntry, language: "fa" | "en", offer?: GameProfile): GameCard {
  const { names } = offer ?? game;
  const { hubKey, artwork, categories } = offer?.presentation ?? game;
  return {
    id: game.id,
    title: names[language],
    names,
    subtitleKey: `${hubKey}.cardSubtitle`,
    iconArtwork: gameArtwork(artwork, "icon"),
    categories,
    ...(offer ? offeredFacts(offer) : ownFacts(game)),
    catalogOrder: game.catalogOrder,
    searchTerms: game.searchTerms ?? [],
    coming: isComing(game),
    online: game.online,
    solo: isBuilt(game, "solo"),
    bot: isBuilt(game, "bot"),
  };
}

function offeredFacts({ modes, ...offer }: GameProfile) {
  return {
    capacity: offer.capacity,
    roomSeatCounts: modes.includes("room") ? offer.roomSeatCounts : [],
    localSeatCounts: modes.includes("local") ? offer.localSeatCounts : [],
    popularity: offer.popularity,
    featured: offer.presentation.featured,
    listed: true,
    available: offer.availability.available,
    ranked: offer.online !== null,
  };
}

function ownFacts(game: CatalogEntry) {
  return {
    capacity: game.players,
    roomSeatCounts: [],
    localSeatCounts: isBuilt(game, "local") ? seatCountsOf(game) : [],
    popularity: null,
    featured: game.showcase > 0,
    listed: false,
    ranked: false,
  };
}
