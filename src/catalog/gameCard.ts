import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { isBuilt, isComing } from "./builtModes";
import { type CatalogEntry, type GameCategory, seatCountsOf } from "./games";
import type { GameProfile } from "./online/gameProfile";
import type { PlayerCapacity } from "./playerCountText";

/** A game as lists show it, whether or not the server has told of it. */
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
  /** A rank, lower first. */
  popularity: number | null;
  /** One of the games that newcomers are shown first. */
  featured: boolean;
  /** The server has told of it. */
  listed: boolean;
  /** Whether it can be played now; absent while only the server could tell. */
  available?: boolean;
  /** It has boards, on which its online matches move players whenever ranked play is on. */
  ranked: boolean;

  /* What only this client's own catalog knows. */
  catalogOrder: number;
  searchTerms: readonly string[];
  /** The game is still being made. */
  coming: boolean;
  online: boolean;
  /** It can be played alone, or against bots, on this device. */
  solo: boolean;
  bot: boolean;
}

/** The card of a game; `offer` is what the server says of it, which then goes first. */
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
