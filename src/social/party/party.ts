import { isRecord } from "@/core/isRecord";
import { recordsOf } from "@/core/requests/readFields";
import type { Appearance } from "@/domain/appearance";
import type { PlayerCard } from "@/domain/people";

/** Players who sit down together, again and again. */
export interface Party {
  id: string;
  /** Six characters of A–Z and 0–9. */
  code: string;
  /** Rises with every change. */
  version: number;
  status: "gathering" | "in_match";
  leaderId: string;
  gameId: string | null;
  options: Record<string, unknown>;
  /** Whether those who play confirm it before each match. */
  requireReady: boolean;
  /** Who plays the next match and has not confirmed it. */
  notReady: string[];
  /** Who plays the next or the current match, in seat order. */
  participants: string[];
  /** Seats of a table that starts as soon as it is full; null in an ordinary party. */
  quickSeats: number | null;
  limits: { match: { min: number; max: number } | null };
  matchId: string | null;
  lastMatch: { id: string } | null;
  /** The most members and unanswered invitations together. */
  capacity: number;
  members: PartyMember[];
  invites: PartyInvite[];
}

export interface PartyMember extends PartyFace {
  /** Null once the account is gone. */
  publicId: string | null;
  username?: string | null;
  leader: boolean;
}

/** An invitation that the party has sent. */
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

/** An invitation that the player has received. */
export interface PartyInboxInvite {
  partyId: string;
  invitedBy: PlayerCard;
  gameId: string | null;
  /** How many are there already. */
  size: number;
  capacity: number;
  /** Epoch seconds. */
  expiresAt: number;
}

export interface PartyMessage {
  /** Later lines have higher numbers. */
  id: number;
  kind: "text" | "sticker" | "quick";
  /** What was written, or the key of the sticker or of the ready-made phrase. */
  body: string;
  user: Omit<PlayerCard, "publicId"> & { publicId: string | null };
  /** Epoch seconds. */
  at: number;
}

/** The party in a server's answer; null when there is none in it. */
export function readParty(data: unknown): Party | null {
  const party = isRecord(data) ? data.party : null;
  const isParty =
    isRecord(party) &&
    typeof party.id === "string" &&
    typeof party.version === "number" &&
    Array.isArray(party.members);
  if (!isParty) return null;
  const [members, invites] = [recordsOf(party.members), recordsOf(party.invites)];
  return { ...party, members, invites } as unknown as Party;
}
