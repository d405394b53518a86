/*
 * Keeps one combined set of badge counts for all pending sources, tied to the session token they
 * were loaded for. refreshPending starts a background read per source and merges the results into
 * the store, while notePending merges values that are already known. Both build on countsOf, which
 * gives the initial values when the stored token isn't the one asked for, so a change of session
 * needs no reset.
 */
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { type PendingSource, pendingSources } from "./pendingSources";

type Sources = typeof pendingSources;
export type PendingSourceId = keyof Sources;
/**
 * Turns a union into an intersection: inferring from a parameter position makes A | B into A & B,
 * so PendingCounts has the fields of all sources.
 */
type Both<Each> = (Each extends unknown ? (each: Each) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never;

/** Combined counts of all sources. */
export type PendingCounts = Both<Sources[PendingSourceId]["nothing"]> & {
  status: Readonly<Record<PendingSourceId, "loading" | "ready" | "failed">>;
};

export const pendingSourceIds = Object.keys(pendingSources) as PendingSourceId[];

/**
 * The sources share one flat object, so their field names must differ; a later source would
 * overwrite an equal name.
 */
const NOTHING = {
  ...Object.assign({}, ...pendingSourceIds.map((id) => pendingSources[id].nothing)),
  status: Object.fromEntries(pendingSourceIds.map((id) => [id, "loading"])),
} as PendingCounts;

/** The counts and their session. */
const held = createStore<{ token: string | null; counts: PendingCounts }>({
  token: null,
  counts: NOTHING,
});

const countsOf = (token: string | null) => {
  const { token: owner, counts } = held.get();
  return token !== null && owner === token ? counts : NOTHING;
};

/** The player's counts. Guests, and players whose counts haven't loaded, get the initial values. */
export function usePending(): PendingCounts {
  const token = useSessionToken();
  return useStore(held, () => countsOf(token));
}

/** The number on the player's portrait. */
export function pendingBadgeTotal(
  counts: Pick<PendingCounts, "friendRequests" | "partyInvites" | "unreadConversations">,
): number {
  return counts.friendRequests + counts.partyInvites + counts.unreadConversations;
}

/** Updates counts without a request. */
export function notePending(news: Partial<Omit<PendingCounts, "status">>): void {
  const token = sessionToken.get();
  if (token !== null) held.set({ token, counts: { ...countsOf(token), ...news } });
}

const orders = Object.fromEntries(
  pendingSourceIds.map((id) => [id, createAnswerOrder()]),
) as Record<PendingSourceId, ReturnType<typeof createAnswerOrder>>;

/** Reloads these sources, or all. Runs in the background. */
export function refreshPending(ids: readonly PendingSourceId[] = pendingSourceIds): void {
  const token = sessionToken.get();
  if (token === null) return;
  for (const id of ids) void refresh(id, token);
}

async function refresh(id: PendingSourceId, token: string): Promise<void> {
  const source: PendingSource<object> = pendingSources[id];
  // Reads the counts at call time, not when the request started, to keep results of other sources
  // that arrived meanwhile.
  const setStatus = (status: PendingCounts["status"][PendingSourceId], news: object = {}) => {
    const counts = countsOf(token);
    held.set({
      token,
      counts: { ...counts, ...news, status: { ...counts.status, [id]: status } },
    });
  };

  // A "ready" source stays ready during a reload; only a failed one goes back to "loading".
  if (countsOf(token).status[id] === "failed") setStatus("loading");
  const isUsable = orders[id].begin();
  const news = await source.read();
  // isUsable runs first, so it gets the outcome even if the session has changed. Storing an answer
  // for a former token would push out the new session's counts.
  if (!isUsable(news !== null) || token !== sessionToken.get()) return;
  if (news) setStatus("ready", news);
  else setStatus("failed", source.unread);
}
