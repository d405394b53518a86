/*
 * Loads the matches of friends and, for a mounted screen, repeats this at an interval and when the
 * app becomes visible again. Requests go through the read cache, so a recent answer can be shown
 * at once. A failed request gives null, which the hook reports as `failed` with an empty list.
 */
import { useCallback, useEffect, useState } from "react";
import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import { CACHE_FRESH_MS, getCached, peekCached } from "@/core/requests/readCache";
import { type FriendMatch, readFriendMatches } from "./liveMatch";

export const WATCHABLE_POLL_MS = 30_000;
const PATH = "/matches/watchable";
/**
 * A shared array, so that `matches` stays identical between renders while there is no list.
 */
const NONE: readonly FriendMatch[] = [];

/** Loads the friends' matches that the player can watch. Returns null on failure. */
export async function fetchWatchable(freshMs = 0): Promise<readonly FriendMatch[] | null> {
  const answer = await getCached(PATH, { freshMs });
  return answer.ok ? matchesOf(answer.data) : null;
}

const matchesOf = (body: unknown) => readFriendMatches(fieldsOf(body).matches);

/**
 * Null means that there is no recent answer; an empty array is an answer without matches.
 */
function recentCopy(): readonly FriendMatch[] | null {
  const copy = peekCached(PATH, CACHE_FRESH_MS);
  return copy === null ? null : matchesOf(copy);
}

export interface WatchableMatches {
  matches: readonly FriendMatch[];
  /** True once there is a list or the last request failed. */
  loaded: boolean;
  failed: boolean;
  retry(): void;
}

/** The same list, kept up to date while the screen is mounted. */
export function useWatchableMatches(enabled = true): WatchableMatches {
  const [list, setList] = useState(() => (enabled ? recentCopy() : null));
  const [failed, setFailed] = useState(false);
  const [retries, setRetries] = useState(0);

  useEffect(() => {
    if (!enabled) return;
    // Cleared on cleanup, so that a late answer can't overwrite the state after unmounting or a
    // retry.
    let wanted = true;
    if (recentCopy() === null) setList(null);
    const read = async (freshMs = 0) => {
      const matches = await fetchWatchable(freshMs);
      if (!wanted) return;
      setList(matches);
      setFailed(matches === null);
    };
    // The first load accepts a recent copy, but a retry asks for a new answer.
    void read(retries > 0 ? 0 : CACHE_FRESH_MS);
    const stops = [
      repeat(systemClock, WATCHABLE_POLL_MS, unlessHidden(read)),
      onBecomeVisible(read),
    ];
    return () => {
      wanted = false;
      for (const stop of stops) stop();
    };
  }, [enabled, retries]);

  const retry = useCallback(() => {
    setFailed(false);
    setRetries((before) => before + 1);
  }, []);

  return { matches: list ?? NONE, loaded: list !== null || failed, failed, retry };
}
