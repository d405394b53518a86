/*
 * Finds or opens the conversation of two players and counts what one of them has not read. The
 * first lookup opens it with an empty room, and the order of the two players doesn't matter.
 */
import type { Account } from "../accounts";
import { openRoom, type Room } from "./room";

/** Conversations between two friends. */
export interface DirectMessages {
  conversations: Set<Conversation>;
}

export interface Conversation {
  members: readonly [Account, Account];
  room: Room;
  /** `seq` of the last message that each player has read. */
  read: Map<Account, number>;
}

export function createDirectMessages(): DirectMessages {
  return { conversations: new Set() };
}

export function conversationOf(
  { conversations }: DirectMessages,
  one: Account,
  other: Account,
): Conversation {
  const known = [...conversations].find(
    ({ members }) => members.includes(one) && members.includes(other),
  );
  if (known) return known;
  const opened: Conversation = { members: [one, other], room: openRoom(), read: new Map() };
  conversations.add(opened);
  return opened;
}

export function unreadOf({ room, read }: Conversation, reader: Account): number {
  // Messages are numbered from 1, so without an entry in `read` all of the other player's messages
  // count as unread.
  const seen = read.get(reader) ?? 0;
  return room.lines.filter(({ seq, user }) => seq > seen && user.publicId !== reader.publicId)
    .length;
}
