/*
 * Narrows a list of game cards by the player's filters and sorts what is left. `chooseGames` tests
 * each card for category, search text, group and pin, then sorts with the comparison that
 * `libraryOrder` builds, which puts pinned games first under any order. `fitsGroup` answers the
 * group question for one card and needs no other state than its arguments.
 */
import type { GameCard } from "@/catalog/gameCard";
import { gameCatalog, seatCountsOf } from "@/catalog/games";
import type { SavedGame } from "@/catalog/saved/savedGames";
import { matchesSearch } from "@/catalog/searchText";
import { collator } from "@/core/format";
import type { GroupDevices, LibraryFilters } from "./libraryFilters";
import type { OfflineReadiness } from "./useOfflineReadiness";

/** All numbers of players that some game supports. */
export const GROUP_SIZES: readonly number[] = [...new Set(gameCatalog.flatMap(seatCountsOf))].sort(
  (a, b) => a - b,
);

export interface LibrarySituation {
  language: "fa" | "en";
  /** Only games that run on this device. */
  deviceOnly: boolean;
  /** If set, only downloaded games match. */
  readiness?: OfflineReadiness;
  pins: readonly SavedGame[];
  /** Game ids, last played first. */
  recent: readonly string[];
}

/** Returns the matching games in display order. */
export function chooseGames(
  cards: readonly GameCard[],
  filters: LibraryFilters,
  situation: LibrarySituation,
): GameCard[] {
  const { players, devices, category, query, pinnedOnly } = filters;
  const { deviceOnly, readiness, pins } = situation;
  const pinned = new Set(pins.map((pin) => pin.gameId));
  return cards
    .filter(
      (card) =>
        (category === "all" || card.categories.includes(category)) &&
        matchesSearch(query, [card.names.fa, card.names.en, ...card.searchTerms]) &&
        fitsGroup(card, players, devices, deviceOnly, readiness) &&
        (!pinnedOnly || pinned.has(card.id)),
    )
    .sort(libraryOrder(filters.order, situation));
}

/** Whether this many people can play the game together with their devices. */
export function fitsGroup(
  card: GameCard,
  players: number,
  devices: GroupDevices,
  deviceOnly: boolean,
  readiness?: OfflineReadiness,
): boolean {
  // Without a wish about the group, even a card with `available` false or without downloaded files
  // passes.
  if (players === 0 && devices === "any") return true;
  if (!deviceOnly && card.available === false) return false;
  // Without `readiness`, files don't matter. With it, a game that is still being checked counts as
  // not ready.
  const isReady = (pack: "solo" | "bot") => !readiness || readiness[pack][card.id] === true;
  const bots = card.bot && isReady("bot");
  if (players === 1) return devices === "any" && (bots || (card.solo && isReady("solo")));

  const covers = (seats: readonly number[]) =>
    players === 0 ? seats.length > 0 : seats.includes(players);
  // Sharing a device needs a ready bot, whatever the seats. For 3 players, `localSeatCounts` of
  // [2, 4] gives false.
  const local = bots && covers(card.localSeatCounts);
  const room = !deviceOnly && covers(card.roomSeatCounts);
  if (devices === "local") return local;
  return devices === "room" ? room : local || room;
}

function libraryOrder(order: LibraryFilters["order"], situation: LibrarySituation) {
  const { language, pins, recent } = situation;
  const { compare } = collator(language);
  const pinTimes = new Map(pins.map((pin) => [pin.gameId, Date.parse(pin.savedAt)]));
  const placeOf = (id: string) => {
    // With two recent games the places are 0 and 1, and all others get 2, so those tie and the
    // next key decides.
    const place = recent.indexOf(id);
    return place < 0 ? recent.length : place;
  };
  const last = Number.MAX_SAFE_INTEGER;

  return (a: GameCard, b: GameCard): number => {
    const pinA = pinTimes.get(a.id);
    const pinB = pinTimes.get(b.id);
    if (pinA !== undefined && pinB !== undefined) {
      // The id settles equal times in a fixed collation, so these pins keep their order when the
      // language changes.
      return pinB - pinA || collator("en").compare(a.id, b.id);
    }
    if (pinA !== pinB) return pinA === undefined ? 1 : -1;
    if (order === "name") return compare(a.title, b.title);
    // Available games first.
    if (a.coming !== b.coming) return a.coming ? 1 : -1;
    const byPlay = order === "recent" ? placeOf(a.id) - placeOf(b.id) : 0;
    // A difference of 0 passes the decision to the next key. Cards without a number get `last` and
    // sort behind the rest; `||` also treats a `catalogOrder` of 0 as missing, while `??` keeps a
    // `popularity` of 0.
    return (
      byPlay ||
      (a.catalogOrder || last) - (b.catalogOrder || last) ||
      (a.popularity ?? last) - (b.popularity ?? last) ||
      compare(a.title, b.title)
    );
  };
}
