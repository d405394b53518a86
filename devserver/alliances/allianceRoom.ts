import type { AllianceRole } from "../../src/domain/alliances";
import type { PlayerCard } from "../../src/domain/people";
import type { AllianceLine, ChatActivity } from "../../src/social/alliance/chat/allianceLines";
import type { ChatMessage } from "../../src/social/chat/chatMessages";
import { openRoom, type Room } from "../chat/room";

/** Messages of the members and events in the alliance. */
export interface AllianceRoom extends Room {
  /** Message id → the message that it replies to. */
  quotes: Map<string, ChatMessage>;
  /** Message id → the event that it reports. */
  happenings: Map<string, Happening>;
}

/** `member` and `actor` are public ids. */
export interface Happening {
  type: ChatActivity["type"];
  member: string;
  actor?: string;
  role?: AllianceRole;
}

export function openAllianceRoom(): AllianceRoom {
  return { ...openRoom(), quotes: new Map(), happenings: new Map() };
}

/** The message as sent to members. */
export function allianceLine(
  { lines, quotes, happenings }: AllianceRoom,
  line: ChatMessage,
  roleOf: (publicId: string) => AllianceRole | null,
  cardOf: (publicId: string) => PlayerCard,
): AllianceLine {
  const quoted = quotes.get(line.id);
  const removed = quoted !== undefined && !lines.includes(quoted);
  const happening = happenings.get(line.id);
  return {
    ...line,
    user: { ...line.user, role: roleOf(line.user.publicId ?? "") },
    ...(quoted && { replyTo: { user: quoted.user, body: removed ? "" : quoted.body, removed } }),
    ...(happening && {
      activity: {
        ...happening,
        member: cardOf(happening.member),
        actor: happening.actor ? cardOf(happening.actor) : null,
      },
    }),
  };
}
