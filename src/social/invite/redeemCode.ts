import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { type Party, readParty } from "../party/party";
import { partyApi } from "../party/partyApi";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";

/** Result of entering a friend's code. */
export type InviteCodeOutcome =
  /** The player has joined a party. */
  | { kind: "party" }
  /** The player already has a seat in this match. */
  | { kind: "table"; gameId: string }
  /** The player has joined a table that is waiting for others. */
  | { kind: "waiting"; gameId: string; code: string }
  | { kind: "room"; gameId: string; code: string }
  /** The player has to leave another party first. */
  | { kind: "inParty" }
  /** `key` is a text key. */
  | { kind: "failed"; key: string };

/** Joins a party with this code, or if there is none, a room. */
export async function redeemInviteCode(
  text: string,
  me: string | null,
): Promise<InviteCodeOutcome> {
  const code = normalizeInviteCode(text);
  if (!isInviteCode(code)) return { kind: "failed", key: "invite.sheet.invalid" };
  const joined = await partyApi.join(code);
  const party = joined.ok ? readParty(joined.data) : null;
  if (party) return partyJoinOutcome(party, me);
  const message = isRecord(joined.data) ? joined.data.message : null;
  if (message === "party.errors.already_in_party") return { kind: "inParty" };
  if (message === "party.errors.code_unknown") return roomOutcome(code);
  const key = typeof message === "string" && message ? message : "party.errors.generic";
  return { kind: "failed", key };
}

/** Returns where the player goes after joining a party. */
export function partyJoinOutcome(party: Party, me: string | null): InviteCodeOutcome {
  const { gameId, status, participants, quickSeats, code } = party;
  if (gameId === null) return { kind: "party" };
  if (status !== "in_match") {
    return quickSeats === null ? { kind: "party" } : { kind: "waiting", gameId, code };
  }
  const isSeated = me !== null && participants.includes(me);
  return isSeated ? { kind: "table", gameId } : { kind: "party" };
}

async function roomOutcome(code: string): Promise<InviteCodeOutcome> {
  const { ok, status, data } = await apiRequest(`/rooms/${pathSegment(code)}`);
  const { gameId, status: state } = fieldsOf(ok ? data : null);
  if (typeof gameId === "string") {
    return state === "open"
      ? { kind: "room", gameId, code }
      : { kind: "failed", key: "room.errors.closed" };
  }
  const isUnknown = ok || status === 404;
  return { kind: "failed", key: isUnknown ? "invite.unknown" : "party.errors.generic" };
}
