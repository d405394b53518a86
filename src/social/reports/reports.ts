import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import type { ReportReason } from "@/domain/vocabulary";

/** What one report is about. */
export interface ReportTarget {
  /** The name of whom or what is reported. */
  title: string;
  /** The reported message, as the player saw it. */
  excerpt?: string;
  onSubmit: (reason: ReportReason) => Promise<ApiResult>;
}

export const reportApi = {
  /** `matchId` names the match in which the two have met. */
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

/** The text key of a report that was not taken. */
export function reportErrorKey(status: number, data: unknown): string {
  const message = isRecord(data) ? data.message : null;
  if (typeof message === "string" && /^reports?\./.test(message)) return message;
  return status === TOO_MANY ? "report.errors.tooMany" : "report.errors.generic";
}
