import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { type Party, readParty } from "../party/party";
import { partyApi } from "../party/partyApi";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";

/** Where a friend's code leads. */
export type InviteCodeOutcome =
  /** Into their party. */
  | { kind: "party" }
  /** To a match that the player sits in already. */
  | { kind: "table"; gameId: string }
  /** To a table that is still filling. */
  | { kind: "waiting"; gameId: string; code: string }
  | { kind: "room"; gameId: string; code: string }
  /** The player has to leave another party first. */
  | { kind: "inParty" }
  /** `key` is a text key. */
  | { kind: "failed"; key: string };

/** Takes the player to where the code leads. A party is asked for first, then a room. */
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

/** Where a party leads whoever has just come into it. */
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
