import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import type { AllianceLine } from "./allianceLines";

export interface AllianceChatPage {
  messages: AllianceLine[];
  more: boolean;
  /** Players whose lines are not shown. */
  hidden: readonly string[];
  canModerate: boolean;
}

const pathOf = (allianceId: string) => `/alliances/${pathSegment(allianceId)}/chat`;

export const allianceChatApi = {
  history: (allianceId: string, before?: number) =>
    apiRequest<AllianceChatPage>(
      before === undefined ? pathOf(allianceId) : `${pathOf(allianceId)}?before=${before}`,
    ),
  send: (allianceId: string, said: { kind: "text" | "sticker"; body: string; replyTo?: string }) =>
    apiRequest<AllianceLine>(pathOf(allianceId), { body: said }),
  remove: (allianceId: string, lineId: string) =>
    apiRequest(`${pathOf(allianceId)}/${pathSegment(lineId)}`, { method: "DELETE" }),
};
