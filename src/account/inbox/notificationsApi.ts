import { isNumber } from "@/core/checks";
import { fieldsOf, or } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";
import { NOTIFICATION_KINDS } from "@/domain/vocabulary";

const PATH = "/notifications";

export const notificationsApi = {
  /** Loads the newest notifications, or those before a sequence number. */
  page: (before?: number) => apiRequest<unknown>(PATH + (before ? `?before=${before}` : "")),
  /** Returns the number of unread notifications, or null if the request fails. */
  async unread(): Promise<number | null> {
    const { ok, data } = await apiRequest<unknown>(`${PATH}/unread`);
    return ok ? or(isNumber, null)(fieldsOf(data).unread) : null;
  },
  read: (id: string) => apiRequest(`${PATH}/${pathSegment(id)}/read`, { method: "POST" }),
  readAll: () => apiRequest(`${PATH}/read-all`, { method: "POST" }),
};

/** Events on the player's own channel. Reminders are only sent to absent players. */
export const NOTIFICATION_EVENTS = NOTIFICATION_KINDS.filter(
  (kind) => kind !== "game.reminder",
).map((kind) => `.${kind}`);
