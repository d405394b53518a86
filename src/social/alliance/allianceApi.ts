import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { getFresh } from "@/core/requests/readCache";
import { apiRequest } from "@/core/requests/request";
import type {
  Alliance,
  AllianceFlagDesign,
  AllianceMember,
  AllianceRole,
  AllianceSummary,
  JoinPolicy,
} from "@/domain/alliances";
import type { PlayerCard } from "@/domain/people";

/** What concerns the signed-in player. */
export interface MyAlliance {
  alliance: Alliance | null;
  /** Those that the player has received. */
  invitations: AllianceInvitation[];
  /** Those that the player has sent and nobody has answered. */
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

/** What waits for an answer in an alliance, for its staff. */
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

export const MY_ALLIANCE_PATH = "/alliances/mine";

/** Where a page of the directory is read. */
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

/** All calls about alliances. Visitors read without a token, which might be one that has ended. */
export const allianceApi = {
  discover: (query: string, page = 1, guest = false) =>
    getFresh<AllianceDirectoryPage>(allianceDirectoryPath({ query, page, guest }), {
      auth: !guest,
    }),
  show: (id: string, guest = false) =>
    apiRequest<{ alliance: Alliance }>(pathOf(id, guest), { auth: !guest }),
  members: (id: string, guest = false) =>
    apiRequest<{ members: AllianceMember[] }>(`${pathOf(id, guest)}/members`, { auth: !guest }),
  pending: (id: string) => apiRequest<AlliancePending>(`${pathOf(id)}/pending`),
  mine: () => getFresh<MyAlliance>(MY_ALLIANCE_PATH),
  create: (body: AllianceFounding) => apiRequest<{ alliance: Alliance }>("/alliances", { body }),
  tagAvailable: (tag: string) =>
    apiRequest<AllianceTagVerdict>(`/alliances/tag-available?tag=${encodeURIComponent(tag)}`),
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

/** The text key of a refused call. */
export function allianceErrorKey(body: unknown): string {
  const message = isRecord(body) ? body.message : null;
  return typeof message === "string" && message.startsWith("alliance.")
    ? message
    : "alliance.errors.generic";
}
