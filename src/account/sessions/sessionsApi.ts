import { pathSegment } from "@/core/requests/pathSegment";
import { apiRequest } from "@/core/requests/request";

/** One sign-in of the player's account, on this device or another. */
export interface DeviceSession {
  id: string;
  platform: string;
  /** Text key of the platform's name. */
  platformKey: string;
  /** The device's name, or its platform where it has none. */
  label: string;
  /** Epoch seconds; null when it was not used since it began. */
  lastUsedAt: number | null;
  createdAt: number;
  /** This very session. */
  current: boolean;
}

const SESSIONS_PATH = "/me/sessions";

export const sessionsApi = {
  list: () => apiRequest<{ sessions: DeviceSession[] }>(SESSIONS_PATH),
  revoke: (id: string) => apiRequest(`${SESSIONS_PATH}/${pathSegment(id)}`, { method: "DELETE" }),
  revokeOthers: () =>
    apiRequest<{ count: number }>(`${SESSIONS_PATH}/revoke-others`, { method: "POST" }),
  revokeAll: () => apiRequest<{ count: number }>(SESSIONS_PATH, { method: "DELETE" }),
};
