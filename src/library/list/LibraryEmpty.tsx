/*
 * Picks icon, artwork, title and hint for an empty list from the active filters and the
 * connection. Filters take precedence over the connection, because resetting them may bring games
 * back.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { type LibraryFilters, NO_FILTERS, setLibraryFilters } from "./libraryFilters";

interface LibraryEmptyProps {
  filters: LibraryFilters;
  filtered: boolean;
  offline: boolean;
}

/** Explains why the list is empty, with a button to reset the filters. */
export function LibraryEmpty({ filters, filtered, offline }: LibraryEmptyProps) {
  const { t } = useTranslation();
  // A query of spaces doesn't count as a search. `pinnedOnly` is left out, so that an empty pin
  // collection can have its own title.
  const searching = filters.query.trim() !== "" || filters.category !== "all";
  // Offline with the category "dice", `filtered` is true, so the search icon appears and not the
  // connection artwork.
  const unconnected = offline && !filtered;
  return (
    <EmptyState
      icon={unconnected ? "offline" : "search"}
      artwork={unconnected ? "connection" : searching ? "search" : "games"}
      title={t(titleKey())}
      action={
        filtered && (
          <Button variant="neutral" onClick={() => setLibraryFilters(NO_FILTERS)}>
            {t("gamesPage.showAll")}
          </Button>
        )
      }
    >
      {filters.pinnedOnly
        ? t("savedGames.emptyHint")
        : unconnected && t("gamesPage.offlineEmptyHint")}
    </EmptyState>
  );

  function titleKey(): string {
    if (filters.pinnedOnly && !searching) {
      return offline ? "savedGames.offlineEmpty" : "savedGames.empty";
    }
    // Also reached with `pinnedOnly` plus a query.
    if (filtered) return "gamesPage.noMatches";
    return offline ? "gamesPage.offlineEmpty" : "gamesPage.emptyCatalog";
  }
}
