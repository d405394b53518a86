import { isAnything, isFlag, isNumber, isText, listOf, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { getFresh } from "@/core/requests/readCache";
import { apiRequest } from "@/core/requests/request";
import {
  type Alliance,
  type AllianceFlagDesign,
  type AllianceRole,
  type AllianceSummary,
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

export type AllianceChange = Partial<
  Pick<Alliance, "name" | "joinPolicy" | "tag"> & { description: string; flag: AllianceFlagDesign }
>;

const readPage = lenientReader<AllianceDirectoryPage>({
  alliances: itemsOf(readAlliance),
  meta: lenientReader({ page: or(isNumber, 1), hasMore: or(isFlag, false) }),
});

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
  const fields = [
    query.trim() && `q=${encodeURIComponent(query.trim())}`,
    page > 1 && `page=${page}`,
  ].filter(Boolean);
  return `${guest ? "/public" : ""}/alliances${fields.length > 0 ? `?${fields.join("&")}` : ""}`;
}

const pathOf = (id: string, guest = false) =>
  `${guest ? "/public" : ""}/alliances/${pathSegment(id)}`;

const invitationPath = (id: string) => `/alliance-invitations/${pathSegment(id)}`;
const requestPath = (id: string) => `/alliance-requests/${pathSegment(id)}`;

/** Requests about alliances. Guests send no token, because an old one might have expired. */
export const allianceApi = {
  discover: (query: string, page = 1, guest = false) =>
    readAnswer(getFresh(allianceDirectoryPath({ query, page, guest }), { auth: !guest }), readPage),
  show: (id: string, guest = false) =>
    readAnswer(apiRequest(pathOf(id, guest), { auth: !guest }), readOne),
  members: (id: string, guest = false) =>
    readAnswer(apiRequest(`${pathOf(id, guest)}/members`, { auth: !guest }), readMembers),
  pending: (id: string) => readAnswer(apiRequest(`${pathOf(id)}/pending`), readPending),
  mine: () => readAnswer(getFresh(MY_ALLIANCE_PATH), readMine),
  create: (body: AllianceFounding) => readAnswer(apiRequest("/alliances", { body }), readOne),
  tagAvailable: (tag: string) =>
    readAnswer(apiRequest(`/alliances/tag-available?tag=${encodeURIComponent(tag)}`), readVerdict),
  update: (id: string, change: AllianceChange) =>
    apiRequest(pathOf(id), { method: "PATCH", body: change }),
  disband: (id: string) => apiRequest(pathOf(id), { method: "DELETE" }),
  join: (id: string) => apiRequest(`${pathOf(id)}/join`, { body: {} }),
  leave: (id: string) => apiRequest(`${pathOf(id)}/leave`, { body: {} }),
  kick: (id: string, publicId: string) =>
    apiRequest(`${pathOf(id)}/members/${pathSegment(publicId)}`, { method: "DELETE" }),
  setRole: (id: string, publicId: string, role: AllianceRole) =>
    apiRequest(`${pathOf(id)}/members/${pathSegment(publicId)}/role`, {
      method: "PATCH",
      body: { role },
    }),
  transfer: (id: string, publicId: string) =>
    apiRequest(`${pathOf(id)}/leader/${pathSegment(publicId)}`, { body: {} }),
  invite: (id: string, publicId: string) =>
    apiRequest(`${pathOf(id)}/invitations/${pathSegment(publicId)}`, { body: {} }),
  acceptInvitation: (id: string) => apiRequest(`${invitationPath(id)}/accept`, { body: {} }),
  rejectInvitation: (id: string) => apiRequest(`${invitationPath(id)}/reject`, { body: {} }),
  cancelInvitation: (id: string) => apiRequest(invitationPath(id), { method: "DELETE" }),
  approveRequest: (id: string) => apiRequest(`${requestPath(id)}/approve`, { body: {} }),
  rejectRequest: (id: string) => apiRequest(`${requestPath(id)}/reject`, { body: {} }),
  withdrawRequest: (id: string) => apiRequest(requestPath(id), { method: "DELETE" }),
};

export function allianceErrorKey(body: unknown): string {
  const { message } = fieldsOf(body);
  return isText(message) && message.startsWith("alliance.") ? message : "alliance.errors.generic";
}
