import { isRecord } from "@/core/isRecord";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { offerPush } from "@/push/latePush";
import { type Party, readParty } from "../party/party";
import { partyApi, partyErrorKey } from "../party/partyApi";

export interface InvitationOutcome {
  /** The player's party after the request. */
  party?: Party | null;
  /** A text key. */
  error?: string;
  sent?: boolean;
}

/** `known` is the party that the player has seen. If it has changed, nobody is invited. */
export async function inviteToPlay(
  publicId: string,
  gameId: string,
  known: Party | null,
  isCurrent: () => boolean,
): Promise<InvitationOutcome> {
  const own = await partyApi.mine();
  if (!isCurrent()) return {};
  if (!hasParty(own)) return { error: "invitePlay.loadFailed" };
  let party = readParty(own.data);
  if (party?.id !== known?.id || party?.gameId !== known?.gameId) {
    return { party, error: "invitePlay.changed" };
  }
  if (party === null) {
    const created = await partyApi.create({ gameId });
    if (!isCurrent()) return {};
    if (!hasParty(created)) return reread(created);
    party = readParty(created.data);
    if (party === null) return { error: "invitePlay.loadFailed" };
  }
  if (isCalled(party, publicId)) return { party };
  const token = sessionToken.get();
  const invited = await partyApi.invite(publicId);
  if (!isCurrent()) return {};
  if (invited.ok) offerPush(token);
  const answered = readParty(invited.data);
  return invited.ok && answered ? { party: answered, sent: true } : reread(invited);
}

/** After an error, show the server's current state. */
async function reread(refused: ApiResult): Promise<InvitationOutcome> {
  const own = await partyApi.mine();
  return {
    error: partyErrorKey(refused.data),
    ...(hasParty(own) && { party: readParty(own.data) }),
  };
}

export const hasParty = ({ ok, data }: ApiResult) => ok && isRecord(data) && "party" in data;

/** Whether the player is a member or invited. */
export function isCalled({ members, invites }: Party, publicId: string): boolean {
  return [...members, ...invites].some((each) => each.publicId === publicId);
}
