import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { safeLocaleKey } from "@/i18n/texts";
import type { Party, PartyInboxInvite, PartyMessage } from "./party";

/** What a call that changes the party answers. */
export interface PartyAnswer {
  party?: Party | null;
}

type Action = Promise<ApiResult<PartyAnswer>>;

/** The calls about the player's party. None of them throws. */
export const partyApi = {
  mine: (): Promise<ApiResult<PartyAnswer & { invites?: PartyInboxInvite[] }>> =>
    apiRequest("/party"),
  create: (body: { gameId?: string } = {}): Action => post("", body),
  /** A table that starts by itself once all seats are taken. */
  quickTable: (gameId: string, seats?: number): Action =>
    post("", { quick: true, gameId, ...(seats !== undefined && { seats }) }),
  join: (code: string): Action => post("/join", { code }),
  leave: (keepalive = false): Action => call("/leave", { body: {}, keepalive }),
  /** Makes a quick table an ordinary party: its leader goes without sending the others away. */
  disarm: (keepalive = false): Action => call("/quick", { method: "DELETE", keepalive }),
  invite: (publicId: string): Action => post(`/invites/${pathSegment(publicId)}`),
  cancelInvite: (publicId: string): Action => remove(`/invites/${pathSegment(publicId)}`),
  accept: (partyId: string): Action => post(`/inbox/${pathSegment(partyId)}/accept`),
  reject: (partyId: string): Action => post(`/inbox/${pathSegment(partyId)}/reject`),
  kick: (publicId: string): Action => remove(`/members/${pathSegment(publicId)}`),
  promote: (publicId: string): Action => post(`/leader/${pathSegment(publicId)}`),
  setCapacity: (capacity: number): Action => patch("/capacity", { capacity }),
  setGame: (gameId: string, options: Party["options"] = {}): Action =>
    patch("/game", { gameId, options }),
  setParticipants: (participants: readonly string[]): Action =>
    patch("/participants", { participants }),
  setReady: (ready: boolean): Action => patch("/ready", { ready }),
  /** `version` is that of the party which the leader has seen. */
  start: (version: number): Promise<ApiResult<PartyAnswer & { matchId?: string }>> =>
    call("/match", { body: { version } }),
  rematch: (): Action => post("/rematch"),
  heartbeat: (): Action => post("/heartbeat"),
  messages: (): Promise<ApiResult<{ messages?: PartyMessage[]; hidden?: string[] }>> =>
    apiRequest("/party/messages"),
  say: (kind: PartyMessage["kind"], body: string): Promise<ApiResult<PartyMessage>> =>
    call("/messages", { body: { kind, body } }),
};

/** The text key of a refused call; a server that is ahead may name one that is not known here. */
export function partyErrorKey(body: unknown): string {
  const message = isRecord(body) ? String(body.message) : "";
  const isKnown = /^(party\.|appUpdate\.errors\.)/.test(message);
  return safeLocaleKey(isKnown && message, "party.errors.generic");
}

function call<Answer>(path: string, options: ApiRequestOptions): Promise<ApiResult<Answer>> {
  return apiRequest<Answer>(`/party${path}`, options);
}

const post = (path: string, body: object = {}): Action => call(path, { body });
const patch = (path: string, body: object): Action => call(path, { method: "PATCH", body });
const remove = (path: string): Action => call(path, { method: "DELETE" });
