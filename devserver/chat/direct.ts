import type { Account } from "../accounts";
import { openRoom, type Room } from "./room";

/** What friends say to each other alone. */
export interface DirectMessages {
  conversations: Set<Conversation>;
}

export interface Conversation {
  members: readonly [Account, Account];
  room: Room;
  /** The number of the last line that each of the two has seen. */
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
  const seen = read.get(reader) ?? 0;
  return room.lines.filter(({ seq, user }) => seq > seen && user.publicId !== reader.publicId)
    .length;
}
