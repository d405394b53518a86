/*
 * Sends the requests about the player's party, and for many changes supplies a test that
 * recognises the finished change in the party's state. `change` and `patch` pass that test to
 * `sendAndVerify` together with `partyApi.mine`, which fetches the state to be tested. Requests
 * without a test, such as `quickTable`, `rematch` or `heartbeat`, go straight through `call` or
 * `post`. Answers about the party stay raw `ApiResult`s for the caller to read, while the chat
 * requests are parsed here by `readAnswer`.
 */
import { peekMe } from "@/account/currentUser";
import { isText } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { sendAndVerify } from "@/core/requests/writeRecovery";
import { safeLocaleKey } from "@/i18n/texts";
import {
  type Party,
  type PartyInboxInvite,
  type PartyMessage,
  readParty,
  readPartyInbox,
  readPartyMessage,
} from "./party";

type Answer = Promise<ApiResult>;

const readMessages = lenientReader({
  messages: itemsOf(readPartyMessage),
  hidden: itemsOf(or(isText, null)),
});

/** Requests about the player's party. They never throw. */
export const partyApi = {
  mine: (): Answer => apiRequest("/party"),
  // Without a party `party?.gameId` is undefined, which isn't null, so a missing party doesn't
  // count as created even if no game was requested.
  create: (body: { gameId?: string } = {}): Answer =>
    change("", { body }, ({ party }) => party?.gameId === (body.gameId ?? null)),
  /** A table that starts automatically when all seats are taken. */
  quickTable: (gameId: string, seats?: number): Answer =>
    post("", { quick: true, gameId, ...(seats !== undefined && { seats }) }),
  // The comparison is exact, so `code` has to be spelled as the server returns it, including upper
  // and lower case.
  join: (code: string): Answer =>
    change("/join", { body: { code } }, ({ party }) => party?.code === code),
  leave: (keepalive = false): Answer =>
    change("/leave", { body: {}, keepalive }, ({ party }) => party === null),
  /**
   * Turns a quick table into an ordinary party, so that the leader can leave without closing it.
   */
  disarm: (keepalive = false): Answer => call("/quick", { method: "DELETE", keepalive }),
  invite: (publicId: string): Answer =>
    change(`/invites/${pathSegment(publicId)}`, { body: {} }, ({ party }) =>
      has(party?.invites, publicId),
    ),
  // Also done if there is no party any more, because `has` treats a missing list as empty.
  cancelInvite: (publicId: string): Answer =>
    change(
      `/invites/${pathSegment(publicId)}`,
      { method: "DELETE" },
      ({ party }) => !has(party?.invites, publicId),
    ),
  accept: (partyId: string): Answer =>
    change(
      `/inbox/${pathSegment(partyId)}/accept`,
      { body: {} },
      ({ party }) => party?.id === partyId,
    ),
  // Looks at the player's received invitations, not at those sent by the party; an empty inbox
  // counts as done.
  reject: (partyId: string): Answer =>
    change(`/inbox/${pathSegment(partyId)}/reject`, { body: {} }, ({ invites }) =>
      invites.every((each) => each.partyId !== partyId),
    ),
  kick: (publicId: string): Answer =>
    change(
      `/members/${pathSegment(publicId)}`,
      { method: "DELETE" },
      ({ party }) => !has(party?.members, publicId),
    ),
  promote: (publicId: string): Answer =>
    change(
      `/leader/${pathSegment(publicId)}`,
      { body: {} },
      ({ party }) => party?.leaderId === publicId,
    ),
  setCapacity: (capacity: number): Answer =>
    patch("/capacity", { capacity }, (party) => party.capacity === capacity),
  setGame: (gameId: string, options: Party["options"] = {}): Answer =>
    patch("/game", { gameId, options }, (party) => party.gameId === gameId),
  // Arrays are compared as joined text, so the order of seats counts: ["a", "b"] gives "a,b",
  // which differs from "b,a".
  setParticipants: (participants: readonly string[]): Answer =>
    patch(
      "/participants",
      { participants },
      (party) => `${party.participants}` === `${participants}`,
    ),
  // `notReady` lists those who haven't confirmed, hence the `!==`. For `ready` = true the own id
  // must be absent (false !== true); for false it must be present (true !== false).
  setReady: (ready: boolean): Answer =>
    patch(
      "/ready",
      { ready },
      ({ notReady }) => notReady.includes(peekMe()?.publicId ?? "") !== ready,
    ),
  /** `version` is the version of the party that the leader has seen. */
  start: (version: number): Answer =>
    sendAndVerify("/party/match", { body: { version } }, partyApi.mine, (now) => {
      // Gives false unless the party is in a match. Otherwise the result is an object with the
      // party and its match id, unlike in `change`, which hands back the whole state.
      const party = readParty(now);
      return party?.status === "in_match" && { party, matchId: party.matchId };
    }),
  rematch: (): Answer => post("/rematch"),
  heartbeat: (): Answer => post("/heartbeat"),
  messages: () => readAnswer(apiRequest("/party/messages"), readMessages),
  // `key` is chosen by the caller; the chat passes on the one it gets from `sendOnce`.
  say: (kind: PartyMessage["kind"], body: string, key: string) =>
    readAnswer(post("/messages", { kind, body, key }), readPartyMessage),
};

/** Returns the text key of an error; newer servers can send unknown keys. */
export function partyErrorKey(body: unknown): string {
  const message = or(isText, "")(fieldsOf(body).message);
  // Only texts with one of these two prefixes are tried as keys. Something like "Server Error"
  // turns into false below, which leaves the generic key as the alternative.
  const isKnown = /^(party\.|appUpdate\.errors\.)/.test(message);
  return safeLocaleKey(isKnown && message, "party.errors.generic");
}

/**
 * The helpers from here on are constants set after `partyApi`. That works because its methods use
 * them only when called, so don't call one of them while this module is still loading.
 */
const call = (path: string, options: ApiRequestOptions) => apiRequest(`/party${path}`, options);
/**
 * No method is given, so `apiRequest` chooses it; a body is sent even if there is nothing to say.
 */
const post = (path: string, body: object = {}): Answer => call(path, { body });

/** `isDone` tells from the server's current state whether a change with a lost response is done. */
const change = (
  path: string,
  options: ApiRequestOptions,
  isDone: (now: { party: Party | null; invites: readonly PartyInboxInvite[] }) => boolean,
): Answer =>
  sendAndVerify(
    `/party${path}`,
    options,
    partyApi.mine,
    (now) => isDone({ party: readParty(now), invites: readPartyInbox(now) }) && now,
  );

/**
 * Rules out a missing party first, so the tests passed to `patch` can read its fields directly.
 */
const patch = (path: string, body: object, isDone: (party: Party) => boolean): Answer =>
  change(path, { method: "PATCH", body }, ({ party }) => party !== null && isDone(party));

/**
 * The default covers `party?.invites` and `party?.members` when there is no party. Members with a
 * null id never match, because `publicId` is a string.
 */
const has = (list: readonly { publicId: string | null }[] = [], publicId: string) =>
  list.some((each) => each.publicId === publicId);
