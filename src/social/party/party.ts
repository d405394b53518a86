import { isAnything, isFlag, isNumber, isText, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import {
  fieldsOf,
  itemsOf,
  lenientReader,
  or,
  type Reader,
  recordReader,
  strictReader,
} from "@/core/reading";
import type { Appearance } from "@/domain/appearance";
import { CARD_FIELDS, PLAYER_FIELDS, type PlayerCard } from "@/domain/people";

/** A group of players that plays one or more matches together. */
export interface Party {
  id: string;
  /** Six characters, A–Z and 0–9. */
  code: string;
  /** Increases with every change. */
  version: number;
  status: "gathering" | "in_match";
  leaderId: string;
  gameId: string | null;
  options: Record<string, unknown>;
  /** Whether players have to confirm each match. */
  requireReady: boolean;
  /** Players of the next match who haven't confirmed. */
  notReady: string[];
  /** Players of the next or current match, in seat order. */
  participants: string[];
  /** Number of seats of a quick table, which starts when it is full; null for ordinary parties. */
  quickSeats: number | null;
  limits: { match: { min: number; max: number } | null };
  matchId: string | null;
  lastMatch: { id: string } | null;
  /** Maximum number of members and open invitations together. */
  capacity: number;
  members: PartyMember[];
  invites: PartyInvite[];
}

export interface PartyMember extends PartyFace {
  /** Null for deleted accounts. */
  publicId: string | null;
  username?: string | null;
  leader: boolean;
}

/** An invitation sent by the party. */
export interface PartyInvite extends PartyFace {
  publicId: string;
  invitedBy: string;
  /** Epoch seconds. */
  expiresAt: number;
}

interface PartyFace extends Pick<PlayerCard, "camp" | "summit"> {
  name: string;
  avatar?: string | null;
  avatarUrl?: string | null;
  appearance?: Appearance | null;
}

/** An invitation received by the player. */
export interface PartyInboxInvite {
  partyId: string;
  invitedBy: PlayerCard;
  gameId: string | null;
  /** Current number of members. */
  size: number;
  capacity: number;
  /** Epoch seconds. */
  expiresAt: number;
}

export interface PartyMessage {
  /** Increases with each message. */
  id: number;
  kind: "text" | "sticker" | "quick";
  /** The text, or the key of a sticker or phrase. */
  body: string;
  user: Omit<PlayerCard, "publicId"> & { publicId: string | null };
  /** Epoch seconds. */
  at: number;
}

const readMember = recordReader<PartyMember>({
  publicId: or(isText, null),
  ...CARD_FIELDS,
  leader: or(isFlag, false),
});

const readInvite = recordReader<PartyInvite>({
  publicId: or(isText, ""),
  ...CARD_FIELDS,
  invitedBy: or(isText, ""),
  expiresAt: or(isNumber, 0),
});

const readRecord: Reader<Party | null> = strictReader(
  { id: isText, version: isNumber, members: listOf(isAnything) },
  {
    code: or(isText, ""),
    status: or(oneOf("gathering", "in_match"), "gathering"),
    leaderId: or(isText, ""),
    gameId: or(isText, null),
    options: or(isRecord, {}),
    requireReady: or(isFlag, false),
    notReady: itemsOf(or(isText, null)),
    participants: itemsOf(or(isText, null)),
    quickSeats: or(isNumber, null),
    limits: lenientReader({
      match: recordReader({ min: or(isNumber, 0), max: or(isNumber, Number.POSITIVE_INFINITY) }),
    }),
    matchId: or(isText, null),
    lastMatch: recordReader({ id: or(isText, "") }),
    capacity: or(isNumber, Number.POSITIVE_INFINITY),
    members: itemsOf(readMember),
    invites: itemsOf(readInvite),
  },
);

/** Returns the party in a server's answer, or null. */
export const readParty = (data: unknown) => readRecord(fieldsOf(data).party);

/** Returns the received invitations in a server's answer. */
export const readPartyInbox = (data: unknown) => readInbox(fieldsOf(data).invites);

const readInbox = itemsOf(
  recordReader<PartyInboxInvite>({
    partyId: or(isText, ""),
    invitedBy: lenientReader(PLAYER_FIELDS),
    gameId: or(isText, null),
    size: or(isNumber, 0),
    capacity: or(isNumber, 0),
    expiresAt: or(isNumber, 0),
  }),
);

export const readPartyMessage = strictReader(
  { id: isNumber },
  {
    kind: or(oneOf("text", "sticker", "quick"), "text"),
    body: or(isText, ""),
    user: lenientReader({ publicId: or(isText, null), ...CARD_FIELDS }),
    at: or(isNumber, 0),
  },
);
