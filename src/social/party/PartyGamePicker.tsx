/*
 * Lists the games a party can choose, with a search field. Once the catalog and the player's
 * matches have loaded, the ids are sorted by recent and saved games and stored in `order`. Later
 * renders look these ids up in the current catalog, so details stay up to date while positions
 * don't move. A failed catalog, loading, an empty catalog and a search without results each have
 * their own display.
 */
import { useState } from "react";
import { recentGameIds, useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { playerCountText } from "@/catalog/playerCountText";
import { useSavedGames } from "@/catalog/saved/useSavedGames";
import { matchesSearch } from "@/catalog/searchText";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Pressable } from "@/ui/buttons/Pressable";
import { SearchField } from "@/ui/controls/SearchField";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { orderPartyGames } from "./orderPartyGames";

interface PartyGamePickerProps {
  /** The selected game. */
  current: string | null;
  /**
   * Blocks the choice of a game, but the search field stays usable.
   */
  disabled: boolean;
  onPick: (gameId: string) => void;
}

/** Games for a party, the player's favourites first. */
export function PartyGamePicker({ current, disabled, onPick }: PartyGamePickerProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const catalog = useGames();
  const mine = useMyMatches();
  const saved = useSavedGames();
  const [query, setQuery] = useState("");
  const [order, setOrder] = useState<readonly string[] | null>(null);

  // The order is fixed while the list is open, so that nothing moves under the finger.
  if (order === null && !catalog.loading && !catalog.failed && !mine.loading) {
    // Setting state during rendering is allowed here because the condition holds once: afterwards
    // `order` is an array, even if it is empty. React then renders again before anything is shown.
    // Saved games aren't waited for, so those that arrive later don't change the order.
    const games = orderPartyGames(
      catalog.profiles,
      recentGameIds(mine.matches),
      saved.games.map(({ gameId }) => gameId),
    );
    setOrder(games.map(({ id }) => id));
  }
  // Called without preferences, because only the set of games matters here. Their positions come
  // from `order`.
  const offered = orderPartyGames(catalog.profiles, [], []);
  // A game that is no longer offered is left out, since an empty array adds nothing. With the
  // order a, b, c and b gone, the list is a, c. A game that is added later appears when the picker
  // is opened anew.
  const games = (order ?? []).flatMap((id) => offered.find((game) => game.id === id) ?? []);

  // Checked before `order`, because a failed catalog leaves it null and the skeleton would stay. A
  // failure after the order was fixed also shows the retry button.
  if (catalog.failed) {
    return <RetryState message={t("gamesPage.loadFailed")} onRetry={catalog.reload} />;
  }
  if (order === null) return <ListSkeleton rows={4} />;
  // No game is offered at all, which differs from a search without matches. The search field is
  // left out here.
  if (games.length === 0) return <EmptyState icon="games" title={t("party.game.unavailable")} />;
  // Both names are searched whatever the language of the page, so a player can type either one.
  const found = games.filter(({ names }) => matchesSearch(query, [names.fa, names.en]));
  return (
    <div className="flex flex-col gap-ds-row">
      <SearchField value={query} onChange={setQuery} label={t("party.game.search")} />
      {found.length === 0 && <EmptyState icon="search" title={t("party.game.noMatch")} />}
      {found.length > 0 && (
        <CardList>
          {found.map((game) => (
            <Pressable
              key={game.id}
              scale="none"
              pressed={game.id === current}
              disabled={disabled}
              onClick={() => onPick(game.id)}
              className={joinClasses(
                "flex min-h-14 w-full items-center gap-3 px-3 py-2",
                game.id === current && "text-ds-special",
              )}
            >
              <GameIcon
                src={gameArtwork(game.presentation.artwork, "icon")}
                className="size-10 shrink-0"
              />
              <span className="min-w-0 flex-1">
                <span className="block truncate font-extrabold">{game.names[language]}</span>
                <span className="block truncate text-ds-2xs text-ds-muted">
                  {playerCountText(game.capacity, game.roomSeatCounts, language, t)}
                </span>
              </span>
              {game.id === current && <Icon name="check" />}
            </Pressable>
          ))}
        </CardList>
      )}
    </div>
  );
}
