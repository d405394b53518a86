import { isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";

/** A session of the account on any device. */
export interface DeviceSession {
  id: string;
  platform: string;
  /** Text key of the platform's name. */
  platformKey: string;
  /** Name of the device or of its platform. */
  label: string;
  /** Epoch seconds; null if never used after signing in. */
  lastUsedAt: number | null;
  createdAt: number;
  /** This device's session. */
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
