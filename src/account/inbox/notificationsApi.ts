import { isNumber } from "@/core/checks";
import { fieldsOf, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { NOTIFICATION_KINDS } from "@/domain/vocabulary";

const PATH = "/notifications";

export const notificationsApi = {
  /** The newest ones, or those before the one with this number. */
  page: (before?: number) => apiRequest<unknown>(PATH + (before ? `?before=${before}` : "")),
  /** How many are unread; null when that could not be read. */
  async unread(): Promise<number | null> {
    const { ok, data } = await apiRequest<unknown>(`${PATH}/unread`);
    return ok ? or(isNumber, null)(fieldsOf(data).unread) : null;
  },
  read: (id: string) => apiRequest(`${PATH}/${pathSegment(id)}/read`, { method: "POST" }),
  readAll: () => apiRequest(`${PATH}/read-all`, { method: "POST" }),
};

/** What the player's own channel tells of; a reminder is for those who are not here. */
export const NOTIFICATION_EVENTS = NOTIFICATION_KINDS.filter(
  (kind) => kind !== "game.reminder",
).map((kind) => `.${kind}`);
