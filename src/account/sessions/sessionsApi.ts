/*
 * Lists the account's sessions and ends one, the others or all of them on the server. Fields are
 * read leniently: one that is missing or has the wrong type gets a default. Ending one or the
 * others goes through `sendAndVerify`, which also receives `readList` and a test of whether the
 * list shows the intended result.
 */
import { isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";
import { sendAndVerify } from "@/core/requests/writeRecovery";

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
        // Turns a numeric id into text, so that the strict comparison in `revoke` works: 7 becomes
        // "7".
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

const readList = () => readAnswer(apiRequest(SESSIONS_PATH), readSessions);

export const sessionsApi = {
  list: readList,
  // The test passes once the id is missing from the list, so also for an empty list.
  revoke: (id: string) =>
    sendAndVerify(
      `${SESSIONS_PATH}/${pathSegment(id)}`,
      { method: "DELETE" },
      readList,
      ({ sessions }) => sessions.every((session) => session.id !== id),
    ),
  revokeOthers: () =>
    sendAndVerify(`${SESSIONS_PATH}/revoke-others`, { method: "POST" }, readList, ({ sessions }) =>
      sessions.every(({ current }) => current),
    ),
  // Reads only a number from the answer; without one, the count is 0.
  revokeAll: () =>
    readAnswer(
      apiRequest(SESSIONS_PATH, { method: "DELETE" }),
      lenientReader({ count: or(isNumber, 0) }),
    ),
};
