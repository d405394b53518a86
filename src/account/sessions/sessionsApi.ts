import { isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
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

const readSessions = strictReader(
  { sessions: listOf(isAnything) },
  {
    sessions: itemsOf(
      recordReader<DeviceSession>({
        id: (id) => `${id}`,
        platform: or(isText, ""),
        platformKey: or(isText, ""),
        label: or(isText, ""),
        lastUsedAt: or(isNumber, null),
        createdAt: or(isNumber, 0),
        current: or(isFlag, false),
      }),
    ),
  },
);

const SESSIONS_PATH = "/me/sessions";

export const sessionsApi = {
  list: () => readAnswer(apiRequest(SESSIONS_PATH), readSessions),
  revoke: (id: string) => apiRequest(`${SESSIONS_PATH}/${pathSegment(id)}`, { method: "DELETE" }),
  revokeOthers: () => apiRequest(`${SESSIONS_PATH}/revoke-others`, { method: "POST" }),
  revokeAll: () =>
    readAnswer(
      apiRequest(SESSIONS_PATH, { method: "DELETE" }),
      lenientReader({ count: or(isNumber, 0) }),
    ),
};
