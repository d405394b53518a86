import { isText } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { safeLocaleKey } from "@/i18n/texts";
import { type Party, type PartyMessage, readPartyMessage } from "./party";

type Answer = Promise<ApiResult>;

const readMessages = lenientReader({
  messages: itemsOf(readPartyMessage),
  hidden: itemsOf(or(isText, null)),
});

/** The calls about the player's party. None of them throws. */
export const partyApi = {
  mine: (): Answer => apiRequest("/party"),
  create: (body: { gameId?: string } = {}): Answer => post("", body),
  /** A table that starts by itself once all seats are taken. */
  quickTable: (gameId: string, seats?: number): Answer =>
    post("", { quick: true, gameId, ...(seats !== undefined && { seats }) }),
  join: (code: string): Answer => post("/join", { code }),
  leave: (keepalive = false): Answer => call("/leave", { body: {}, keepalive }),
  /** Makes a quick table an ordinary party: its leader goes without sending the others away. */
  disarm: (keepalive = false): Answer => call("/quick", { method: "DELETE", keepalive }),
  invite: (publicId: string): Answer => post(`/invites/${pathSegment(publicId)}`),
  cancelInvite: (publicId: string): Answer => remove(`/invites/${pathSegment(publicId)}`),
  accept: (partyId: string): Answer => post(`/inbox/${pathSegment(partyId)}/accept`),
  reject: (partyId: string): Answer => post(`/inbox/${pathSegment(partyId)}/reject`),
  kick: (publicId: string): Answer => remove(`/members/${pathSegment(publicId)}`),
  promote: (publicId: string): Answer => post(`/leader/${pathSegment(publicId)}`),
  setCapacity: (capacity: number): Answer => patch("/capacity", { capacity }),
  setGame: (gameId: string, options: Party["options"] = {}): Answer =>
    patch("/game", { gameId, options }),
  setParticipants: (participants: readonly string[]): Answer =>
    patch("/participants", { participants }),
  setReady: (ready: boolean): Answer => patch("/ready", { ready }),
  /** `version` is that of the party which the leader has seen. */
  start: (version: number): Answer => post("/match", { version }),
  rematch: (): Answer => post("/rematch"),
  heartbeat: (): Answer => post("/heartbeat"),
  messages: () => readAnswer(apiRequest("/party/messages"), readMessages),
  say: (kind: PartyMessage["kind"], body: string, key: string) =>
    readAnswer(post("/messages", { kind, body, key }), readPartyMessage),
};

/** The text key of a refused call; a server that is ahead may name one that is not known here. */
export function partyErrorKey(body: unknown): string {
  const message = or(isText, "")(fieldsOf(body).message);
  const isKnown = /^(party\.|appUpdate\.errors\.)/.test(message);
  return safeLocaleKey(isKnown && message, "party.errors.generic");
}

const call = (path: string, options: ApiRequestOptions) => apiRequest(`/party${path}`, options);
const post = (path: string, body: object = {}): Answer => call(path, { body });
const patch = (path: string, body: object): Answer => call(path, { method: "PATCH", body });
const remove = (path: string): Answer => call(path, { method: "DELETE" });
