/*
 * Turns the cards of a screen into the list to show. Offline, the cards are first cut down to
 * games whose files are ready; the shared filters are then reduced to what makes sense for that
 * choice, and a deferred copy of them goes to `chooseGames` together with pins and recent games.
 * The stored filters stay as the player set them, except that `pinnedOnly` is cleared while signed
 * out.
 */
import { useDeferredValue, useEffect, useMemo } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { type SavedGamesView, useSavedGames } from "@/catalog/saved/useSavedGames";
import { useLanguage } from "@/i18n/useFormats";
import { chooseGames } from "./chooseGames";
import {
  type LibraryFilters,
  NO_FILTERS,
  setLibraryFilters,
  useLibraryFilters,
} from "./libraryFilters";
import { type OfflineReadiness, readinessOf, useOfflineReadiness } from "./useOfflineReadiness";

export interface Library {
  /** The filters without choices that aren't available here. */
  filters: LibraryFilters;
  /**
   * The sort order doesn't count as a filter.
   */
  filtered: boolean;
  /** The games before filtering. */
  choice: readonly GameCard[];
  /**
   * May lag behind `filters` for a moment, because it is computed from the deferred copy.
   */
  results: readonly GameCard[];
  /** Nothing is known about the games yet. */
  waiting: boolean;
  readiness: OfflineReadiness;
  pins: SavedGamesView;
}

interface LibrarySetting {
  /** Shows only games that run on this device. */
  device: boolean;
  offline: boolean;
  /** Game ids, last played first. */
  recent: readonly string[];
}

/** Applies filters, pins and availability to the games. */
export function useLibrary(
  cards: readonly GameCard[],
  { device, offline, recent }: LibrarySetting,
): Library {
  const deviceOnly = device || offline;
  const language = useLanguage();
  const readiness = useOfflineReadiness(offline);
  const pins = useSavedGames();
  const chosen = useLibraryFilters();

  const choice = useMemo(
    () => (offline ? cards.filter((card) => readinessOf(readiness, card) === true) : cards),
    [cards, offline, readiness],
  );
  // Replaces choices for this screen without storing the result, so a category comes back once one
  // of its games is present again.
  const filters = useMemo(
    () => applicable(chosen, choice, { deviceOnly, signedIn: pins.signedIn }),
    [chosen, choice, deviceOnly, pins.signedIn],
  );
  // `applicable` already ignores `pinnedOnly` while signed out. Clearing the stored value keeps it
  // from returning at the next sign-in.
  useEffect(() => {
    if (!pins.signedIn) setLibraryFilters({ pinnedOnly: false });
  }, [pins.signedIn]);

  // Typing stays responsive; the list follows when the browser has time.
  const settled = useDeferredValue(filters);
  const results = useMemo(
    () =>
      chooseGames(choice, settled, {
        language,
        deviceOnly,
        readiness: offline ? readiness : undefined,
        pins: pins.signedIn ? pins.games : [],
        recent,
      }),
    [choice, settled, language, deviceOnly, offline, readiness, pins.signedIn, pins.games, recent],
  );

  // Unchecked games are missing from `choice`, so an empty choice is final only when no card is
  // undefined. One ready game is enough to end the waiting.
  const looksForFiles =
    offline &&
    choice.length === 0 &&
    cards.some((card) => readinessOf(readiness, card) === undefined);
  const looksForPins = filters.pinnedOnly && !pins.loaded && pins.loading;
  return {
    filters,
    filtered: isFiltered(filters),
    choice,
    results,
    waiting: looksForFiles || looksForPins,
    readiness,
    pins,
  };
}

function applicable(
  filters: LibraryFilters,
  choice: readonly GameCard[],
  { deviceOnly, signedIn }: { deviceOnly: boolean; signedIn: boolean },
): LibraryFilters {
  const { category, devices, pinnedOnly } = filters;
  // "all" may not match any card, but both outcomes then give "all".
  const present = choice.some((card) => card.categories.includes(category as never));
  // `fitsGroup` rejects every card for "room" when `deviceOnly` is set, so keeping that choice
  // would empty the list.
  return {
    ...filters,
    category: present ? category : "all",
    devices: deviceOnly && devices === "room" ? "any" : devices,
    pinnedOnly: pinnedOnly && signedIn,
  };
}

/**
 * A query of spaces counts as empty. The other keys are compared with `NO_FILTERS`, so a new
 * filter is included without a change here.
 */
function isFiltered({ order: _, query, ...narrowing }: LibraryFilters): boolean {
  const keys = Object.keys(narrowing) as (keyof typeof narrowing)[];
  return query.trim() !== "" || keys.some((key) => narrowing[key] !== NO_FILTERS[key]);
}
