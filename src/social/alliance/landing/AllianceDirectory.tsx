/*
 * Renders the searchable list of alliances for guests and for signed-in players. The typed query
 * and the guest flag go to `useAllianceDirectory`, whose state decides whether a skeleton, a
 * retry, an empty text, rows or the button for more is drawn. A row has a join button only if the
 * caller passes `onRun` and `inAlliance` is false. After a join attempt the row has that one
 * alliance read again, so its entry is updated while the rest of the list stays in place.
 */
import { memo, useState } from "react";
import type { Alliance } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceDirectoryRow } from "@/ui/alliances/AllianceDirectoryRow";
import { Button } from "@/ui/buttons/Button";
import { SearchField } from "@/ui/controls/SearchField";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { JoinCta } from "../JoinCta";
import { allianceJoinState } from "../roles";
import type { AllianceRun } from "../useAllianceRun";
import { useAllianceDirectory } from "./useAllianceDirectory";

const MAX_QUERY = 40;

interface AllianceDirectoryProps {
  /** Loads only public data. */
  guest?: boolean;
  /** The player's own alliance; newer than the list's data. */
  mine?: Alliance | null;
  /** Ids of alliances to which the player has applied. */
  requestedIds?: readonly string[];
  busy?: AllianceRun["busy"];
  /** Without it, there are no join buttons. */
  onRun?: AllianceRun["run"];
  onOpen: (allianceId: string) => void;
  /** The player has an alliance, or it isn't known yet. */
  inAlliance?: boolean;
}

/** All alliances, with a search field. */
export function AllianceDirectory({
  guest = false,
  mine,
  requestedIds = [],
  busy = null,
  onRun,
  onOpen,
  inAlliance = false,
}: AllianceDirectoryProps) {
  const { t } = useTranslation();
  const [query, setQuery] = useState("");
  const directory = useAllianceDirectory(query, guest);
  // `loading` turns true in the very render in which the query leads to another path, since the
  // hook compares the path it holds with the one it needs. Rows of the former query are thus
  // hidden during the typing pause too, not just during the request.
  const { alliances, loading, failed, hasMore, loadingMore, moreFailed, reload, loadMore } =
    directory;
  // Serves two failures: the first page, repeated with `reload`, and a further page, repeated with
  // `loadMore` while the rows already loaded stay above it.
  const retry = (again: () => void) => (
    <RetryState message={t("alliance.discover.failed")} onRetry={again} />
  );
  // The empty text depends on the trimmed query: three spaces count as no search and give the
  // "empty" text, while "x" without results gives "noMatch".
  return (
    <>
      <SearchField
        label={t("alliance.discover.search")}
        maxLength={MAX_QUERY}
        value={query}
        onChange={setQuery}
      />
      {loading && (
        <CardList>
          <ListSkeleton joined rows={3} />
        </CardList>
      )}
      {!loading && failed && retry(reload)}
      {!loading && !failed && alliances.length === 0 && (
        <EmptyState icon="search" artwork={false} tone="info">
          <p role="status">
            {t(query.trim() ? "alliance.discover.noMatch" : "alliance.discover.empty")}
          </p>
        </EmptyState>
      )}
      {!loading && alliances.length > 0 && (
        <CardList>
          <ul className="divide-y divide-ds-line">
            {alliances.map((alliance) => (
              <DirectoryEntry
                key={alliance.id}
                alliance={mine?.id === alliance.id ? mine : alliance}
                requested={requestedIds.includes(alliance.id)}
                busy={busy}
                onRun={inAlliance ? undefined : onRun}
                onSettled={directory.reread}
                onOpen={onOpen}
              />
            ))}
          </ul>
        </CardList>
      )}
      {!loading && moreFailed && retry(loadMore)}
      {!loading && !moreFailed && hasMore && (
        <Button size="sm" variant="ghost" busy={loadingMore} onClick={loadMore}>
          {t("alliance.discover.more")}
        </Button>
      )}
    </>
  );
}

interface DirectoryEntryProps extends Pick<AllianceDirectoryProps, "onRun" | "onOpen"> {
  alliance: Alliance;
  /** The player has applied to it. */
  requested: boolean;
  busy: AllianceRun["busy"];
  /** Called after an attempt to join. */
  onSettled: (allianceId: string) => void;
}

/** Memoized, because the list gets long. */
const DirectoryEntry = memo(function DirectoryEntry({
  alliance,
  requested,
  busy,
  onRun,
  onSettled,
  onOpen,
}: DirectoryEntryProps) {
  // The parent passes a boolean because a new array in each render would defeat the memo.
  // `allianceJoinState` expects ids, so the flag becomes a list again: a requested "a1" gives
  // ["a1"].
  const requestedIds = requested ? [alliance.id] : [];
  return (
    <AllianceDirectoryRow
      alliance={alliance}
      onOpen={() => onOpen(alliance.id)}
      cta={
        onRun && (
          <JoinCta
            alliance={alliance}
            cta={allianceJoinState({ alliance, requestedIds, inAlliance: false })}
            busy={busy}
            onRun={async (...action) => {
              // The alliance is read again whether the attempt succeeded or was refused, as a
              // refusal can mean that the listed data is outdated. The result still goes back to
              // `JoinCta`, without waiting for that read.
              const done = await onRun(...action);
              onSettled(alliance.id);
              return done;
            }}
          />
        )
      }
    />
  );
});
