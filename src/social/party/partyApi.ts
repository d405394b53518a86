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

/** Requests about the player's party. They never throw. */
export const partyApi = {
  mine: (): Answer => apiRequest("/party"),
  create: (body: { gameId?: string } = {}): Answer => post("", body),
  /** A table that starts automatically when all seats are taken. */
  quickTable: (gameId: string, seats?: number): Answer =>
    post("", { quick: true, gameId, ...(seats !== undefined && { seats }) }),
  join: (code: string): Answer => post("/join", { code }),
  leave: (keepalive = false): Answer => call("/leave", { body: {}, keepalive }),
  /**
   * Turns a quick table into an ordinary party, so that the leader can leave without closing it.
   */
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
  /** `version` is the version of the party that the leader has seen. */
  start: (version: number): Answer => post("/match", { version }),
  rematch: (): Answer => post("/rematch"),
  heartbeat: (): Answer => post("/heartbeat"),
  messages: () => readAnswer(apiRequest("/party/messages"), readMessages),
  say: (kind: PartyMessage["kind"], body: string, key: string) =>
    readAnswer(post("/messages", { kind, body, key }), readPartyMessage),
};

/** Returns the text key of an error; newer servers can send unknown keys. */
export function partyErrorKey(body: unknown): string {
  const message = or(isText, "")(fieldsOf(body).message);
  const isKnown = /^(party\.|appUpdate\.errors\.)/.test(message);
  return safeLocaleKey(isKnown && message, "party.errors.generic");
}

const call = (path: string, options: ApiRequestOptions) => apiRequest(`/party${path}`, options);
const post = (path: string, body: object = {}): Answer => call(path, { body });
const patch = (path: string, body: object): Answer => call(path, { method: "PATCH", body });
const remove = (path: string): Answer => call(path, { method: "DELETE" });
