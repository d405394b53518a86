import { pathSegment } from "@/core/requests/pathSegment";
import { getFresh, invalidateCached, invalidateChatLike } from "@/core/requests/readCache";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import type { FriendsOverview } from "@/domain/people";

export const FRIENDS_PATH = "/friends";

/** The calls about friends and blocked players. */
export const friendsApi = {
  overview: () => getFresh<FriendsOverview>(FRIENDS_PATH),
  relationship: (publicId: string) => apiRequest(`/friends/${pathSegment(publicId)}`),
  request: (publicId: string) => write(`/friends/${pathSegment(publicId)}`, "POST"),
  accept: (publicId: string) => write(`/friends/${pathSegment(publicId)}/accept`, "POST"),
  /** Ends a friendship, takes back a request or turns one down. */
  drop: (publicId: string) => write(`/friends/${pathSegment(publicId)}`, "DELETE"),
  block: (publicId: string) => write(`/blocks/${pathSegment(publicId)}`, "POST"),
  unblock: (publicId: string) => write(`/blocks/${pathSegment(publicId)}`, "DELETE"),
};

export type FriendAction = "request" | "accept" | "drop" | "block" | "unblock";

const changed = createListeners();

/** Hears when a friend or a block was changed on this page; answers how to stop. */
export const onFriendsChanged = changed.add;

/** The text key of a refused call. */
export function friendsErrorKey(body: unknown): string {
  const message = (body as { message?: unknown } | null)?.message;
  return typeof message === "string" && message.startsWith("friends.")
    ? message
    : "friends.errors.generic";
}

/** The overview with the player shown as on- or offline wherever they are listed. */
export function withPresence(
  overview: FriendsOverview,
  publicId: string,
  online: boolean,
): FriendsOverview {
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

async function write(path: string, method: ApiRequestOptions["method"]): Promise<ApiResult> {
  const result = await apiRequest(path, { method });
  if (result.ok) {
    invalidateChatLike();
    invalidateCached(FRIENDS_PATH);
    changed.tell();
  }
  return result;
}
