import { isFlag, isText } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import {
  getCached,
  getFresh,
  invalidateCached,
  invalidateChatLike,
  patchCached,
  peekCached,
} from "@/core/requests/readCache";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sendAndVerify } from "@/core/requests/writeRecovery";
import { createListeners } from "@/core/store";
import { type FriendsOverview, type RelationshipStatus, readPlayer } from "@/domain/people";

const FRIENDS_PATH = "/friends";

const readPlayers = itemsOf(readPlayer);
const readOverview = lenientReader<FriendsOverview>({
  friends: readPlayers,
  incoming: readPlayers,
  outgoing: readPlayers,
  blocked: readPlayers,
});

export const friendsApi = {
  /** Uses a cached answer up to this age. */
  overview: (freshMs = 0) =>
    readAnswer(
      freshMs > 0 ? getCached(FRIENDS_PATH, { freshMs }) : getFresh(FRIENDS_PATH),
      readOverview,
    ),
  relationship: (publicId: string) => apiRequest(`/friends/${pathSegment(publicId)}`),
  request: (publicId: string) => write(publicId, "friends", "POST", ["pending_out", "friends"]),
  accept: (publicId: string) => write(publicId, "friends", "POST", ["friends"], "/accept"),
  /** Ends a friendship, or cancels or declines a request. */
  drop: (publicId: string) => write(publicId, "friends", "DELETE", ["none"]),
  block: (publicId: string) => write(publicId, "blocks", "POST", ["blocked"]),
  unblock: (publicId: string) => write(publicId, "blocks", "DELETE", ["none"]),
};

export type FriendAction = "request" | "accept" | "drop" | "block" | "unblock";

const changed = createListeners();

/**
 * Calls back when this page has changed a friend or a block. Returns a function that unsubscribes.
 */
export const onFriendsChanged = changed.add;

export function friendsErrorKey(body: unknown): string {
  const { message } = fieldsOf(body);
  return isText(message) && message.startsWith("friends.") ? message : "friends.errors.generic";
}

/** The last loaded list of this session, however old. */
export function heldFriends(): FriendsOverview | null {
  const held = peekCached(FRIENDS_PATH);
  return held === null ? null : readOverview(held);
}

const readPresence = lenientReader({ publicId: or(isText, ""), online: or(isFlag, false) });

/** Updates the online status in the cached list. */
export function notePresence(news: unknown): void {
  patchCached(FRIENDS_PATH, (held) => withPresence(readOverview(held), news));
}

/** Returns the lists with the player's new online status. */
export function withPresence(overview: FriendsOverview, news: unknown): FriendsOverview {
  const { publicId, online } = readPresence(news);
  const update = (list: FriendsOverview["friends"]) =>
    list.map((card) => (card.publicId === publicId ? { ...card, online } : card));
  return {
    ...overview,
    friends: update(overview.friends),
    incoming: update(overview.incoming),
    outgoing: update(overview.outgoing),
    blocked: update(overview.blocked),
  };
}

/** `goals`: what the relationship can be after the change. */
async function write(
  publicId: string,
  list: "friends" | "blocks",
  method: "POST" | "DELETE",
  goals: readonly RelationshipStatus[],
  action = "",
): Promise<ApiResult> {
  const result = await sendAndVerify(
    `/${list}/${pathSegment(publicId)}${action}`,
    { method },
    () => friendsApi.relationship(publicId),
    (now) => goals.some((status) => status === fieldsOf(now).status) && now,
  );
  if (result.ok) {
    invalidateChatLike();
    invalidateCached(FRIENDS_PATH);
    changed.notify();
  }
  return result;
}
