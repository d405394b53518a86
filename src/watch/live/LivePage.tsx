/*
 * Shows the matches that can be watched now, and brings back the list as it was when the player
 * returns to the same visit. Two sources feed it: the paged list, and the matches of friends,
 * which load and fail separately. A saved view is read first, because both hooks and the scroll
 * position start from it, and it is written again whenever the list is at rest. The two sources
 * are then split into sections, and the loading, failed and empty states are chosen from both
 * together.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { paths } from "@/catalog/paths";
import { listenTo } from "@/core/events";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import type { FriendMatch, LiveMatch } from "@/social/watching/liveMatch";
import { useWatchTable } from "@/social/watching/useWatchTable";
import { useWatchableMatches, type WatchableMatches } from "@/social/watching/watchable";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { returnPageTo } from "@/ui/foundations/returnPageTo";
import { useSeenCards } from "@/ui/foundations/useSeenCards";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { ListStates } from "@/ui/surfaces/ListStates";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { StateEmblem } from "@/ui/surfaces/StateEmblem";
import { isNarrowed, LiveFilterBar } from "./LiveFilterBar";
import { LiveSection } from "./LiveSection";
import { showsFriendGames } from "./liveMatches";
import { liveSections } from "./liveSections";
import { restoreLiveView, saveLiveScroll, saveLiveView } from "./savedViews";
import { trackWatchSeen } from "./trackWatchSeen";
import { type LivePagesState, useLivePages } from "./useLivePages";
import { useMinuteClock } from "./useMinuteClock";

/** `/live`: matches that can be watched now. */
export default function LivePage() {
  const token = useSessionToken();
  const { key } = useAppLocation();
  // Remounts with each visit and each session, so that a list is never shown to another player.
  const visit = `${token ?? ""}\0${key}`;
  // `visit` has two uses: as the React key it discards all state and refs of the previous list,
  // and as a name it finds the view that was saved for this session and location.
  return <LiveList key={visit} visit={visit} />;
}

function LiveList({ visit }: { visit: string }) {
  const { t } = useTranslation();
  const goBack = useGoBack();
  // Read once per mount through the state initializer. The effects below keep saving under the
  // same name, so a read on each render could return a newer `scrollY` and make `useSavedScroll`
  // move the page again.
  const [saved] = useState(() => restoreLiveView(visit));
  const list = useLivePages(saved);
  const { filter, game, pages, cursor, status, choose } = list;
  const friends = useFriendMatches(showsFriendGames(filter), saved?.friendMatches ?? null);
  const { friendMatches } = friends;

  useEffect(() => {
    // Saved only while idle, so a list that is still loading or has failed doesn't replace the
    // last complete one. The effect also runs when friends' matches arrive later, which adds them
    // to the saved view.
    if (status === "idle") saveLiveView(visit, { filter, game, pages, cursor, friendMatches });
  }, [visit, status, filter, game, pages, cursor, friendMatches]);
  useSavedScroll(visit, saved?.scrollY ?? null);

  return (
    <PlayerPage pattern="live">
      <PageHeading
        emblem={<StateEmblem icon="broadcast" size="sm" />}
        title={t("live.title")}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      <LiveFilterBar filter={filter} game={game} onChoose={choose} />
      <LiveResults list={list} friends={friends} />
    </PlayerPage>
  );
}

interface FriendMatches extends Pick<WatchableMatches, "failed" | "retry"> {
  /** Null until loaded. */
  friendMatches: readonly FriendMatch[] | null;
}

/** Matches of friends. The last known ones stay visible until new ones have loaded. */
function useFriendMatches(enabled: boolean, known: FriendMatches["friendMatches"]): FriendMatches {
  const { matches, loaded, failed, retry } = useWatchableMatches(enabled);
  const last = useRef(known);
  // While a request is under way, or when friends aren't wanted, the last known matches are
  // returned. Once loaded, the new ones replace them. A failure gives null rather than old
  // matches, and since the ref takes over that null, the old ones don't come back during a retry.
  const friendMatches = enabled && loaded ? (failed ? null : matches) : last.current;
  // Has no dependencies on purpose: it must run after each render, so that the next render can
  // fall back on exactly what this one returned.
  useLayoutEffect(() => {
    last.current = friendMatches;
  });
  // A failure counts only while friends' matches are wanted. Otherwise the line for retrying would
  // appear under a filter that doesn't show them.
  return { friendMatches, failed: enabled && failed, retry };
}

/** Restores the scroll position. `top` is null on the first visit. */
function useSavedScroll(visit: string, top: number | null): void {
  // Only null skips this. A saved position of 0 is still restored.
  useEffect(() => (top === null ? undefined : returnPageTo({ top })), [top]);

  // Saved continuously, because the page has already moved when this screen unmounts.
  useLayoutEffect(() => {
    // Starts at the restored position, so that a visit without any scroll event saves that
    // position again and not 0.
    let last = top ?? 0;
    const stop = listenTo(window, "scroll", () => {
      last = window.scrollY;
    });
    return () => {
      stop();
      saveLiveScroll(visit, last);
    };
  }, [visit, top]);
}

interface LiveResultsProps {
  list: LivePagesState;
  friends: FriendMatches;
}

function LiveResults({ list, friends: { friendMatches, failed, retry } }: LiveResultsProps) {
  const { t } = useTranslation();
  const { filter, game, status, cursor, tables, container } = list;
  const nowMs = useMinuteClock();
  const watch = useWatchTable();
  // Describes the selected filter, not the section of the card: a friend's match that is watched
  // from "all" still counts as "list".
  const origin = filter === "friends" ? "friends" : "list";
  const refOf = useSeenCards((matchId) => trackWatchSeen(origin, matchId));

  const { friends, others } = liveSections(tables, friendMatches ?? [], { filter, game });
  // `friendMatches` is null both before loading and after a failure, so `failed` has to tell the
  // two apart. A restored list isn't null, and no loading message appears while it is refreshed.
  const friendsAwaited = friendMatches === null && !failed && showsFriendGames(filter);
  // Says only that friends leave the page empty; the public matches are counted by `ListStates`.
  // While friends' matches are awaited or have failed, it would be too early to say that nothing
  // is live.
  const isEmpty = friends.length === 0 && !friendsAwaited && !failed;
  const section = {
    nowMs,
    refOf,
    headed: filter === "all",
    busy: status === "loading-more",
    onWatch: (table: LiveMatch) => watch(table, origin, { filter, game }),
  };
  return (
    <div ref={container} className="flex flex-col gap-ds-stack">
      {friendsAwaited && (
        <p role="status" className="text-ds-muted text-ds-sm">
          {t("live.friendsLoading")}
        </p>
      )}
      {failed && <RetryLine message={t("live.friendsFailed")} onRetry={retry} />}
      {friends.length > 0 && (
        <LiveSection {...section} kind="friends" tables={friends} featured="all" />
      )}
      <ListStates
        count={status === "loading" ? null : others.length}
        skeleton={<ListSkeleton rows={2} media="size-20 rounded-ds-card" />}
        empty={isEmpty && <NothingLive list={list} />}
        failure={status === "failed" && { message: t("live.failed"), onRetry: list.retry }}
        more={
          cursor !== null && {
            label: t(section.busy ? "live.loadingMore" : "live.loadMore"),
            busy: section.busy,
            failed: status === "more-failed" && t("live.moreFailed"),
            onLoad: status === "more-failed" ? list.retry : list.loadMore,
          }
        }
      >
        {others.length > 0 && (
          <LiveSection
            {...section}
            kind="public"
            tables={others}
            featured={friends.length === 0 ? "first" : "none"}
            firstSlot={friends.length}
          />
        )}
      </ListStates>
    </div>
  );
}

function NothingLive({ list }: { list: LivePagesState }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { filter, choose } = list;
  // "friends" counts as filtered here, though `isNarrowed` says it isn't. With "friends" and no
  // game, the button below leads back to "all". With a game or a narrower filter it is left out,
  // because the filter bar already shows a button for clearing.
  const isFiltered = filter !== "all" || list.game !== null;
  if (!isFiltered) {
    return (
      <EmptyState
        icon="broadcast"
        title={t("live.empty.title")}
        action={<Button onClick={() => navigate(paths.games)}>{t("live.empty.action")}</Button>}
      >
        {t("live.empty.body")}
      </EmptyState>
    );
  }
  return (
    <EmptyState
      icon="search"
      title={t("live.noResults.title")}
      action={
        !isNarrowed(list) && (
          <Button variant="ghost" onClick={() => choose("all", null)}>
            {t("live.filters.all")}
          </Button>
        )
      }
    >
      {t("live.noResults.body")}
    </EmptyState>
  );
}
