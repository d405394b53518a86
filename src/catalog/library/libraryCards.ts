import { isBuilt, isComing } from "../builtModes";
import { gameArtwork } from "../gameArtwork";
import { type CatalogEntry, type GameCategory, gameCatalog, seatCountsOf } from "../games";
import type { GameCard } from "../online/useGames";
import type { PlayerCapacity } from "../playerCountText";

/** A game as the library lists it, whether or not the server has told of it. */
export interface LibraryCard {
  id: string;
  title: string;
  names: { fa: string; en: string };
  subtitleKey: string;
  iconArtwork: string;
  capacity: PlayerCapacity;
  roomSeatCounts: readonly number[];
  localSeatCounts: readonly number[];
  categories: readonly GameCategory[];
  catalogOrder: number;
  searchTerms: readonly string[];
  popularity: number | null;
  /** Absent on a game that the server has not told of. */
  available?: boolean;
  /** The game is still being made. */
  coming: boolean;
  online: boolean;
  /** It can be played alone, or against bots, on this device. */
  solo: boolean;
  bot: boolean;
}

type Language = "fa" | "en";

/** All games: as the server lists them, followed by those that need no server. */
export function libraryCards(
  language: Language,
  serverCards?: readonly GameCard[],
): readonly LibraryCard[] {
  if (!serverCards) return gameCatalog.map((game) => catalogCard(game, language));
  const listed = new Set(serverCards.map((card) => card.id));
  const others = gameCatalog.filter((game) => !game.online && !listed.has(game.id));
  return [
    ...serverCards.map((card) => ({ ...card, ...catalogFacts(card.id) })),
    ...others.map((game) => catalogCard(game, language)),
  ];
}

function catalogCard(game: CatalogEntry, language: Language): LibraryCard {
  const { id, names, hubKey, artwork, categories, players } = game;
  return {
    id,
    title: names[language],
    names,
    subtitleKey: `${hubKey}.cardSubtitle`,
    iconArtwork: gameArtwork(artwork, "icon"),
    capacity: players,
    roomSeatCounts: [],
    localSeatCounts: isBuilt(game, "local") ? seatCountsOf(game) : [],
    categories,
    popularity: null,
    ...catalogFacts(id),
  };
}

const entries = new Map(gameCatalog.map((game) => [game.id, game]));

/** What only this client's own catalog knows of a game. */
function catalogFacts(id: string) {
  const game = entries.get(id);
  return {
    searchTerms: game?.searchTerms ?? [],
    catalogOrder: game?.catalogOrder ?? 0,
    coming: game ? isComing(game) : false,
    online: game?.online ?? false,
    solo: game ? isBuilt(game, "solo") : false,
    bot: game ? isBuilt(game, "bot") : false,
  };
}
