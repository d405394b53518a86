import { NOTIFICATION_EVENTS, notificationsApi } from "@/account/inbox/notificationsApi";
import { matching } from "@/core/checks";
import { fieldsOf } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import type { FriendsOverview, PlayerCard } from "@/domain/people";
import {
  type AllianceCounts,
  allianceCounts,
  myAlliance,
  NO_ALLIANCE,
} from "../alliance/myAlliance";
import { dmApi } from "../direct/directMessages";
import { friendsApi, heldFriends, notePresence } from "../friends/friends";
import { readParty, readPartyInbox } from "../party/party";
import { partyApi } from "../party/partyApi";
import { partyInbox } from "../party/partyInbox";

/** Something that is counted on badges. */
export interface PendingSource<Counts> {
  /** Values before the first load, and for guests. */
  nothing: Counts;
  /** Returns the current values, or null if the request failed. */
  read(): Promise<Partial<Counts> | null>;
  /** Values after a failed request. By default, the last ones are kept. */
  unread?: Partial<Counts>;
  /**
   * Handlers for events of the player's own channel. Each returns the changed values, "read" to
   * reload, or null to ignore the event.
   */
  // biome-ignore lint/suspicious/noExplicitAny: each event has other fields.
  events: Readonly<Record<string, (event: any) => Partial<Counts> | "read" | null>>;
  /** Events often come in groups; reload once after this pause. */
  quietMs?: number;
}

const read = () => "read" as const;

function friendCounts({ friends, incoming }: FriendsOverview) {
  const onlineFriends: readonly PlayerCard[] = friends.filter(({ online }) => online);
  return {
    /** Requests to answer. */
    friendRequests: incoming.length,
    friendsTotal: friends.length,
    friendsOnline: onlineFriends.length,
    onlineFriends,
  };
}

const friends: PendingSource<ReturnType<typeof friendCounts>> = {
  nothing: friendCounts({ friends: [], incoming: [], outgoing: [], blocked: [] }),
  async read() {
    const { ok, data } = await friendsApi.overview();
    return ok && data ? friendCounts(data) : null;
  },
  events: {
    ".friend.request": read,
    ".friend.accepted": read,
    ".friend.removed": read,
    ".friend.presence"(news: unknown) {
      notePresence(news);
      const held = heldFriends();
      return held && friendCounts(held);
    },
  },
};

const party: PendingSource<{
  currentParty: boolean;
  /** Open invitations. */
  partyInvites: number;
}> = {
  nothing: { currentParty: false, partyInvites: 0 },
  async read() {
    const owner = sessionToken.get();
    const { ok, data } = await partyApi.mine();
    if (!ok || !data || owner !== sessionToken.get()) return null;
    // Invitations expire, so `partyInbox` counts them.
    partyInbox.set(readPartyInbox(data));
    return { currentParty: readParty(data) !== null };
  },
  events: {
    ".party.invite": read,
    ".party.invite.withdrawn": read,
    ".party.ended": read,
  },
};

const isDirect = matching(/^dm\./);

const direct: PendingSource<{ unreadConversations: number }> = {
  nothing: { unreadConversations: 0 },
  async read() {
    const { ok, data } = await dmApi.conversations();
    return ok ? { unreadConversations: data?.unreadConversations ?? 0 } : null;
  },
  unread: { unreadConversations: 0 },
  events: {
    ".chat.direct.unread": read,
    ".chat.message": (news: unknown) => (isDirect(fieldsOf(news).channel) ? "read" : null),
  },
  quietMs: 1000,
};

const alliance: PendingSource<AllianceCounts> = {
  nothing: allianceCounts(NO_ALLIANCE),
  async read() {
    await myAlliance.refresh();
    const state = myAlliance.get();
    return state.failed ? null : allianceCounts(state);
  },
  unread: allianceCounts(NO_ALLIANCE),
  events: {
    ".alliance.application": read,
    ".alliance.invite": read,
    ".alliance.joined": read,
    ".alliance.ended": read,
  },
};

const notifications: PendingSource<{ unread: number }> = {
  nothing: { unread: 0 },
  async read() {
    const unread = await notificationsApi.unread();
    return unread === null ? null : { unread };
  },
  unread: { unread: 0 },
  events: Object.fromEntries(NOTIFICATION_EVENTS.map((event) => [event, read])),
};

/** To add a badge, add a source here. */
export const pendingSources = { friends, party, alliance, direct, unread: notifications };
