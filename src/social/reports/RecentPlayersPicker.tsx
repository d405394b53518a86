/*
 * Shows the players from recent matches as a searchable list and passes on the public id of the
 * chosen one. The match history supplies the matches, recentPlayers turns them into distinct
 * players, and matchesPlayer narrows these by the typed text. Older matches are loaded on request,
 * so an empty list isn't final until there are no more to load.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useMatchHistory } from "@/account/matchHistory";
import { upperCase } from "@/core/format";
import type { PlayerCard } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { SearchField } from "@/ui/controls/SearchField";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { Toast } from "@/ui/toasts/Toast";
import { matchesPlayer, recentPlayers } from "./recentPlayers";

interface RecentPlayersPickerProps {
  onChoose: (publicId: string) => void;
  /** Called if there are no recent players. */
  onEmpty: () => void;
}

/** Lets the player choose somebody from recent matches. */
export function RecentPlayersPicker({ onChoose, onEmpty }: RecentPlayersPickerProps) {
  const { t } = useTranslation();
  const { matches, failed, reload, hasMore, loadMore, loadingMore, moreFailed } = useMatchHistory();
  const [query, setQuery] = useState("");
  // Derived at render from all loaded matches, so players from a newly loaded part join the list
  // and the current search without further state.
  const players = matches ? recentPlayers(matches) : [];
  const shown = players.filter((player) => matchesPlayer(player, query));

  // All three conditions are needed: without the first, onEmpty would run while the history is
  // loading, and without the last, although older matches could still hold players.
  const metNobody = matches !== null && players.length === 0 && !hasMore;
  // The effect event calls the latest onEmpty without making it a dependency. A parent that passes
  // a new function at each render therefore doesn't trigger the effect again, and onEmpty runs
  // only when metNobody becomes true.
  const reportEmpty = useEffectEvent(onEmpty);
  useEffect(() => {
    if (metNobody) reportEmpty();
  }, [metNobody]);

  // The error replaces the list only if nothing has been loaded. A failure to load older matches
  // is shown below the list, which stays usable.
  if (!matches) {
    if (!failed) return <ListSkeleton rows={3} />;
    return <Toast icon="friends" messageKey="support.center.recentFailed" onRetry={reload} />;
  }
  // Used when the search text is blank: one key for a history that can still be extended, the
  // other for one that has ended.
  const rest = hasMore ? "noRecent" : "noPlayersYet";
  return (
    <>
      {players.length > 0 && (
        <SearchField value={query} onChange={setQuery} label={t("support.center.searchPlayers")} />
      )}
      {shown.length > 0 ? (
        <ul aria-label={t("support.center.recent")} className="ds-card ds-support-players">
          {shown.map((player) => (
            <PlayerRow
              key={player.publicId}
              variant="list"
              card={player}
              openLabel={t("report.title", { subject: player.name })}
              details={<PlayerIds {...player} />}
              onOpen={onChoose}
            />
          ))}
        </ul>
      ) : (
        <p role="status" className="text-ds-muted text-ds-sm">
          {t(`support.center.${query.trim() ? "noMatches" : rest}`)}
        </p>
      )}
      {hasMore && (
        <Button variant="ghost" block busy={loadingMore} onClick={loadMore}>
          {t("support.center.older")}
        </Button>
      )}
      {moreFailed && (
        <p role="status" className="text-ds-muted text-ds-sm">
          {t("support.center.recentFailed")}
        </p>
      )}
    </>
  );
}

/** Distinguishes players with the same name. */
function PlayerIds({ username, publicId }: PlayerCard) {
  // The fixed direction keeps the @ before the username in right-to-left text, and bdi keeps the
  // ids from reordering the text around them. Without a username only the code is shown.
  return (
    <bdi dir="ltr" className="max-w-full truncate text-ds-2xs text-ds-muted">
      {username && `@${username} `}
      <span className="font-mono">{upperCase(publicId)}</span>
    </bdi>
  );
}
