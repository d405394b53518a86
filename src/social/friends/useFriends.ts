import { useCallback, useEffect, useState } from "react";
import { useUserChannel } from "@/account/useMe";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { CACHE_FRESH_MS } from "@/core/requests/readCache";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import type { FriendsOverview } from "@/domain/people";
import {
  type FriendAction,
  friendsApi,
  friendsErrorKey,
  heldFriends,
  notePresence,
  withPresence,
} from "./friends";

const POLL_MS = 8_000;
const CHECK_MS = 15_000;

export interface FriendsState {
  /** Null until loaded. */
  overview: FriendsOverview | null;
  /** The last request failed; earlier data is kept. */
  failed: boolean;
  /** Reloads, or uses a cached answer up to this age. */
  refresh(freshMs?: number): Promise<void>;
  /** Returns null, or the text key of an error. */
  act(action: FriendAction, publicId: string): Promise<string | null>;
}

/** The player's friends. With `live`, follows changes. */
export function useFriends({ live = false } = {}): FriendsState {
  const token = useSessionToken();
  const [held, setHeld] = useState(() => startOf(token));
  // Never return the data of another session, not even until the next load.
  const current = held.token === token ? held : startOf(token);

  const [reads] = useState(createAnswerOrder);
  const refresh = useCallback(
    async (freshMs = 0): Promise<void> => {
      const owner = sessionToken.get();
      if (owner === null) return;
      const isUsable = reads.begin();
      const result = await friendsApi.overview(freshMs);
      if (!isUsable(result.ok) || owner !== sessionToken.get()) return;
      const overview = result.ok ? result.data : null;
      setHeld((before) => ({
        token: owner,
        overview: overview ?? (before.token === owner ? before.overview : null),
        failed: overview === null,
      }));
    },
    [reads],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: reloads for another session.
  useEffect(() => void refresh(CACHE_FRESH_MS), [refresh, token]);

  const reread = () => void refresh();
  useUserChannel(
    live,
    (channel) => {
      for (const event of [".friend.request", ".friend.accepted", ".friend.removed"]) {
        channel.listen(event, reread);
      }
      channel.listen(".friend.presence", (news) => {
        setHeld((before) => ({
          ...before,
          overview: before.overview && withPresence(before.overview, news),
        }));
        notePresence(news);
      });
    },
    reread,
    POLL_MS,
    CHECK_MS,
  );

  const act = useCallback(
    async (action: FriendAction, publicId: string) => {
      const result = await friendsApi[action](publicId);
      if (!result.ok) return friendsErrorKey(result.data);
      reads.outdateAll();
      await refresh();
      return null;
    },
    [refresh, reads],
  );

  return { overview: current.overview, failed: current.failed, refresh, act };
}

function startOf(token: string | null) {
  return { token, overview: token === null ? null : heldFriends(), failed: false };
}
