/*
 * Sends reports about players, alliances and messages, and chooses the text for a refusal. The
 * calls in reportApi post the reason to a path that names what is reported, and their results have
 * the type that ReportTarget expects from onSubmit. ReportView passes the status and data of a
 * refused report to reportErrorKey.
 */
import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import type { ReportReason } from "@/domain/vocabulary";

export interface ReportTarget {
  /** Name of the reported player. */
  title: string;
  /** The reported message, as displayed. */
  excerpt?: string;
  /**
   * A refusal should resolve with ok set to false, since ReportView can then show a specific
   * reason. A rejected promise gives only the generic message.
   */
  onSubmit: (reason: ReportReason) => Promise<ApiResult>;
}

/**
 * Ids that go into a path pass through pathSegment first. The match id of a player report goes
 * into the body instead, and is left out when undefined.
 */
export const reportApi = {
  /** `matchId` is the match in which the two players met. */
  player: (publicId: string, reason: ReportReason, matchId?: string) =>
    apiRequest(`/users/${pathSegment(publicId)}/report`, {
      method: "POST",
      body: { reason, ...(matchId !== undefined && { matchId }) },
    }),
  matchMessage: (matchId: string, lineId: string, reason: ReportReason) =>
    apiRequest(`/matches/${pathSegment(matchId)}/chat/${pathSegment(lineId)}/report`, {
      method: "POST",
      body: { reason },
    }),
  lobbyMessage: (lineId: string, reason: ReportReason) =>
    apiRequest(`/chat/global/messages/${pathSegment(lineId)}/report`, {
      method: "POST",
      body: { reason },
    }),
  alliance: (allianceId: string, reason: ReportReason) =>
    apiRequest(`/alliances/${pathSegment(allianceId)}/report`, {
      method: "POST",
      body: { reason },
    }),
  // Needs both ids because the path names the alliance as well as the line, unlike the lobby and
  // party paths.
  allianceMessage: (allianceId: string, lineId: string, reason: ReportReason) =>
    apiRequest(`/alliances/${pathSegment(allianceId)}/chat/${pathSegment(lineId)}/report`, {
      method: "POST",
      body: { reason },
    }),
  partyMessage: (lineId: string, reason: ReportReason) =>
    apiRequest(`/party/messages/${pathSegment(lineId)}/report`, {
      method: "POST",
      body: { reason },
    }),
};

const TOO_MANY = 429;

/**
 * A key from the server takes precedence over the status, provided that it starts with "report."
 * or "reports."; other messages are ignored. A 429 without such a key gives the text for too many
 * reports. The returned key may still lack a text in this client, which the caller has to handle.
 */
export function reportErrorKey(status: number, data: unknown): string {
  const message = isRecord(data) ? data.message : null;
  if (typeof message === "string" && /^reports?\./.test(message)) return message;
  return status === TOO_MANY ? "report.errors.tooMany" : "report.errors.generic";
}
