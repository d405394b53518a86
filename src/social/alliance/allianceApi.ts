/*
 * Holds the requests about alliances and the readers that turn answers into typed values. Most
 * changes are paired with a second read and a test on its data, which tells whether the change is
 * in place even if the first answer is unclear. Changes by the player are tested against their own
 * membership, staff decisions against the pending lists, and changes of role against the members.
 */
import { isAnything, isFlag, isNumber, isText, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { getFresh } from "@/core/requests/readCache";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { sendAndVerify, verifyWrite } from "@/core/requests/writeRecovery";
import {
  type Alliance,
  type AllianceFlagDesign,
  type AllianceRole,
  type AllianceSummary,
  FLAG_PARTS,
  type JoinPolicy,
  readAlliance,
  readAllianceMember,
  readAllianceSummary,
} from "@/domain/alliances";
import { type PlayerCard, readPlayer } from "@/domain/people";

export interface MyAlliance {
  alliance: Alliance | null;
  /** Received invitations. */
  invitations: AllianceInvitation[];
  /** Pending applications of the player. */
  applications: AllianceApplication[];
}

export interface AllianceInvitation {
  id: string;
  alliance: AllianceSummary | null;
  invitedBy: PlayerCard | null;
}

export interface AllianceApplication {
  id: string;
  alliance: AllianceSummary | null;
}

/** Pending invitations and applications of an alliance, for its staff. */
export interface AlliancePending {
  /**
   * Each `id` is that of the invitation or request itself, not of the player. Cancelling,
   * approving and rejecting take this id.
   */
  invitations: { id: string; invitee: PlayerCard | null }[];
  requests: { id: string; applicant: PlayerCard | null }[];
}

export interface AllianceDirectoryPage {
  alliances: Alliance[];
  meta: { page: number; hasMore: boolean };
}

export interface AllianceTagVerdict {
  available: boolean;
  reason?: "taken" | "reserved" | "too_short" | "too_long" | "invalid";
}

export interface AllianceFounding {
  name: string;
  tag: string;
  description?: string;
  joinPolicy: JoinPolicy;
  flag: AllianceFlagDesign;
}

/**
 * Holds only the fields to change. `isApplied` goes through exactly these, so a field that is
 * present is also compared.
 */
export type AllianceChange = Partial<
  Pick<Alliance, "name" | "joinPolicy" | "tag"> & { description: string; flag: AllianceFlagDesign }
>;

/**
 * Falls back to page 1 and no further page, so unusable paging data doesn't lead to a request for
 * more.
 */
const readPage = lenientReader<AllianceDirectoryPage>({
  alliances: itemsOf(readAlliance),
  meta: lenientReader({ page: or(isNumber, 1), hasMore: or(isFlag, false) }),
});

/**
 * The alliance can still be null after reading, which is why `update` tests it before comparing
 * fields.
 */
const readOne = strictReader({ alliance: isRecord }, { alliance: readAlliance });

const readMembers = strictReader(
  { members: listOf(isAnything) },
  { members: itemsOf(readAllianceMember) },
);

const readPending = lenientReader<AlliancePending>({
  invitations: itemsOf(recordReader({ id: or(isText, ""), invitee: readPlayer })),
  requests: itemsOf(recordReader({ id: or(isText, ""), applicant: readPlayer })),
});

const readMine = lenientReader<MyAlliance>({
  alliance: readAlliance,
  invitations: itemsOf(
    recordReader({ id: or(isText, ""), alliance: readAllianceSummary, invitedBy: readPlayer }),
  ),
  applications: itemsOf(recordReader({ id: or(isText, ""), alliance: readAllianceSummary })),
});

const readVerdict = lenientReader<AllianceTagVerdict>({
  available: or(isFlag, false),
  reason: or(oneOf("taken", "reserved", "too_short", "too_long", "invalid"), undefined),
});

export const MY_ALLIANCE_PATH = "/alliances/mine";

export function allianceDirectoryPath({
  query = "",
  page = 1,
  guest = false,
}: {
  query?: string;
  page?: number;
  guest?: boolean;
}): string {
  // Unused parameters become "" or false and are filtered out. The query " lion " on page 2 for a
  // guest gives "/public/alliances?q=lion&page=2"; the defaults give just "/alliances".
  const fields = [
    query.trim() && `q=${encodeURIComponent(query.trim())}`,
    page > 1 && `page=${page}`,
  ].filter(Boolean);
  return `${guest ? "/public" : ""}/alliances${fields.length > 0 ? `?${fields.join("&")}` : ""}`;
}

/**
 * Only the two reads pass `guest`; changes use the path without "/public".
 */
const pathOf = (id: string, guest = false) =>
  `${guest ? "/public" : ""}/alliances/${pathSegment(id)}`;

const invitationPath = (id: string) => `/alliance-invitations/${pathSegment(id)}`;
const requestPath = (id: string) => `/alliance-requests/${pathSegment(id)}`;

const readMyAlliance = () => readAnswer(getFresh(MY_ALLIANCE_PATH), readMine);
const readAllianceOf = (id: string, guest = false) =>
  readAnswer(apiRequest(pathOf(id, guest), { auth: !guest }), readOne);
const readMembersOf = (id: string, guest = false) =>
  readAnswer(apiRequest(`${pathOf(id, guest)}/members`, { auth: !guest }), readMembers);
const readPendingOf = (id: string) => readAnswer(apiRequest(`${pathOf(id)}/pending`), readPending);

/** Requests about alliances. Guests send no token, because an old one might have expired. */
export const allianceApi = {
  discover: (query: string, page = 1, guest = false) =>
    readAnswer(getFresh(allianceDirectoryPath({ query, page, guest }), { auth: !guest }), readPage),
  show: readAllianceOf,
  members: readMembersOf,
  pending: readPendingOf,
  mine: readMyAlliance,
  async create(body: AllianceFounding): Promise<ApiResult<{ alliance: Alliance | null }>> {
    // Unlike the other changes, this one needs the answer's data, namely the new alliance. After a
    // failure there is no id to look for, so the player's alliance is recognised by its tag. The
    // test returns `mine` itself, because that also holds the alliance.
    const result = await readAnswer(apiRequest("/alliances", { body }), readOne);
    // If an earlier try was processed although its response was lost, the server refuses this one.
    return result.ok
      ? result
      : verifyWrite(result, readMyAlliance, (mine) => mine.alliance?.tag === body.tag && mine);
  },
  tagAvailable: (tag: string) =>
    readAnswer(apiRequest(`/alliances/tag-available?tag=${encodeURIComponent(tag)}`), readVerdict),
  // Reads the alliance again and compares it with the requested fields.
  update: (id: string, change: AllianceChange) =>
    sendAndVerify(
      pathOf(id),
      { method: "PATCH", body: change },
      () => readAllianceOf(id),
      ({ alliance }) => alliance && isApplied(change, alliance),
    ),
  // Also true if the player has no alliance at all, since undefined differs from the id. `leave`
  // uses the same test.
  disband: (id: string) =>
    changeMine(pathOf(id), { method: "DELETE" }, ({ alliance }) => alliance?.id !== id),
  // One request serves both joining and applying, so either result counts. With no alliance and an
  // application to "a7", the list is [null, a7] and the test for "a7" succeeds. Applications
  // without an alliance match nothing.
  join: (id: string) =>
    changeMine(`${pathOf(id)}/join`, { body: {} }, ({ alliance, applications }) =>
      [alliance, ...applications.map((each) => each.alliance)].some((each) => each?.id === id),
    ),
  leave: (id: string) =>
    changeMine(`${pathOf(id)}/leave`, { body: {} }, ({ alliance }) => alliance?.id !== id),
  // The expected role is undefined, which is what the search in `changeRole` gives once the member
  // is gone.
  kick: (id: string, publicId: string) =>
    changeRole(id, publicId, undefined, `members/${pathSegment(publicId)}`, { method: "DELETE" }),
  setRole: (id: string, publicId: string, role: AllianceRole) =>
    changeRole(id, publicId, role, `members/${pathSegment(publicId)}/role`, {
      method: "PATCH",
      body: { role },
    }),
  // Checks only the new leader's role, not that of the previous one.
  transfer: (id: string, publicId: string) =>
    changeRole(id, publicId, "leader", `leader/${pathSegment(publicId)}`, { body: {} }),
  // The new invitation's id isn't known here, so it's recognised by the invited player's public
  // id.
  invite: (id: string, publicId: string) =>
    sendAndVerify(
      `${pathOf(id)}/invitations/${pathSegment(publicId)}`,
      { body: {} },
      () => readPendingOf(id),
      ({ invitations }) => invitations.some(({ invitee }) => invitee?.publicId === publicId),
    ),
  // The id is that of the invitation and doesn't tell which alliance it's for, so the test is
  // whether the player has an alliance.
  acceptInvitation: (id: string) =>
    changeMine(`${invitationPath(id)}/accept`, { body: {} }, ({ alliance }) => alliance),
  rejectInvitation: (id: string) =>
    changeMine(`${invitationPath(id)}/reject`, { body: {} }, (mine) => lacks(mine.invitations, id)),
  cancelInvitation: (id: string) =>
    changePending(invitationPath(id), { method: "DELETE" }, (all) => lacks(all.invitations, id)),
  approveRequest: (id: string) =>
    changePending(`${requestPath(id)}/approve`, { body: {} }, (all) => lacks(all.requests, id)),
  rejectRequest: (id: string) =>
    changePending(`${requestPath(id)}/reject`, { body: {} }, (all) => lacks(all.requests, id)),
  withdrawRequest: (id: string) =>
    changeMine(requestPath(id), { method: "DELETE" }, (mine) => lacks(mine.applications, id)),
};

/**
 * For changes that show in the player's own data. Like the helpers below, it's a constant declared
 * after `allianceApi`; that works because the methods look it up only when they're called.
 */
const changeMine = (
  path: string,
  options: ApiRequestOptions,
  recall: (mine: MyAlliance) => unknown,
) => sendAndVerify(path, options, readMyAlliance, recall);

/** Without a role, the member is removed. */
const changeRole = (
  id: string,
  publicId: string,
  role: AllianceRole | undefined,
  path: string,
  options: ApiRequestOptions,
) =>
  sendAndVerify(
    `${pathOf(id)}/${path}`,
    options,
    () => readMembersOf(id),
    ({ members }) => members.find((each) => each.publicId === publicId)?.role === role,
  );

/**
 * For decisions by staff, which show in the pending lists of their alliance.
 */
const changePending = (
  path: string,
  options: ApiRequestOptions,
  recall: (pending: AlliancePending) => unknown,
) => sendAndVerify(path, options, readOwnPending, recall);

/**
 * Paths of invitations and requests don't contain the alliance's id, so it's taken from the
 * player's own alliance first. If that read fails, its result is returned as it is. Without an
 * alliance the result stays successful but has null as data.
 */
async function readOwnPending(): Promise<ApiResult<AlliancePending>> {
  const mine = await readMyAlliance();
  if (!mine.ok) return mine;
  return mine.data?.alliance ? readPendingOf(mine.data.alliance.id) : { ...mine, data: null };
}

/**
 * True for an empty list too: an entry that is no longer pending has been dealt with.
 */
const lacks = (list: readonly { id: string }[], id: string) => list.every((each) => each.id !== id);

/**
 * Fields outside the change are ignored. A null field counts as "", so clearing the description is
 * recognised whether the alliance then has "" or null.
 */
const isApplied = (change: AllianceChange, alliance: Alliance) =>
  Object.entries(change).every(
    ([field, value]) => print(alliance[field as keyof AllianceChange] ?? "") === print(value),
  );

/** Flags are the only records in a change. Their parts can come in any order. */
const print = (value: unknown) => JSON.stringify(value, Object.keys(FLAG_PARTS));

/**
 * Only messages starting with "alliance." are used as translation keys. Others, or a missing
 * message, give the generic error, so that raw server text isn't shown as a key.
 */
export function allianceErrorKey(body: unknown): string {
  const { message } = fieldsOf(body);
  return isText(message) && message.startsWith("alliance.") ? message : "alliance.errors.generic";
}
