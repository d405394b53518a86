/*
 * Sends this device's push requests to the server and checks each response before the rest of the
 * push code sees it. State responses pass through `answerOf` and `readState`, opened notifications
 * through `readTarget`, and data of the wrong shape becomes null instead of an exception. The HTTP
 * status travels beside the state, because `registerAddress` handles a lost or conflicting request
 * differently from other failures.
 */
import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { isUuid } from "./pushMessage";
import type { PushTapTarget } from "./pushTapTarget";

/** The server's state for this device. */
export interface PushServerState {
  available: boolean;
  registered: boolean;
  generation: string | null;
  /** The key with which a browser subscribes. */
  applicationServerKey: string | null;
}

export interface PushAnswer {
  status: number;
  /** Null if the response had no valid state. */
  state: PushServerState | null;
}

export interface PushServer {
  read(): Promise<PushAnswer>;
  register(address: object, generation: string, expected: string | null): Promise<PushAnswer>;
  /**
   * Does nothing if another session is signed in by now. The server removes the registration with
   * its session anyway.
   */
  remove(generation: string, expected: string, bearer: string | null): Promise<PushAnswer>;
  /** Returns the screen that a tapped notification opens, or null if that is unknown. */
  open(notificationId: string, generation: string): Promise<PushTapTarget | null>;
}

export function openPushServer(isWeb: boolean): PushServer {
  // `register` uses the plain path, since a web address already names its transport in the body.
  const path = isWeb ? "/me/push?transport=web" : "/me/push";
  return {
    read: async () => answerOf(await apiRequest(path)),
    register: async (address, generation, expectedGeneration) =>
      answerOf(
        await apiRequest("/me/push", {
          method: "PUT",
          body: { ...address, generation, expectedGeneration },
        }),
      ),
    // When a registration fails, `registerDevice` passes a new id as `generation` and the failed
    // registration's own generation as `expected`.
    async remove(generation, expectedGeneration, bearer) {
      // This 401 is made here, without sending a request.
      if (sessionToken.get() !== bearer) return { status: 401, state: null };
      const body = { generation, expectedGeneration };
      return answerOf(await apiRequest(path, { method: "DELETE", body }));
    },
    async open(notificationId, generation) {
      const { ok, data } = await apiRequest(`/notifications/${pathSegment(notificationId)}/open`, {
        method: "POST",
        body: { generation },
      });
      // `createPushTaps` handles null like an outdated notification and reports an unavailable
      // inbox.
      return ok ? readTarget(data) : null;
    },
  };
}

/**
 * A failed response keeps its status, but its data isn't read. After a 409, the caller needs
 * `read` to learn the current state.
 */
function answerOf({ ok, status, data }: ApiResult): PushAnswer {
  return { status, state: ok ? readState(data) : null };
}

function readState(data: unknown): PushServerState | null {
  if (!isRecord(data)) return null;
  // The defaults replace only missing fields: `{ available: true, registered: false }` is valid
  // and gives null for the other two. A single field of the wrong type makes the whole state null.
  const { available, registered, generation = null, applicationServerKey = null } = data;
  if (typeof available !== "boolean" || typeof registered !== "boolean") return null;
  if (generation !== null && !isUuid(generation)) return null;
  if (applicationServerKey !== null && typeof applicationServerKey !== "string") return null;
  return { available, registered, generation, applicationServerKey };
}

const KINDS: readonly PushTapTarget["kind"][] = [
  "inbox",
  "friends",
  "party",
  "alliance",
  "direct",
  "game",
];

function readTarget(data: unknown): PushTapTarget | null {
  if (!isRecord(data)) return null;
  const { available, publicId, gameId, allianceId, announcementId } = data;
  const kind = KINDS.find((known) => known === data.kind);
  if (!kind || typeof available !== "boolean") return null;
  if (kind === "direct" && !/^[a-z0-9]{6}$/i.test(String(publicId))) return null;
  if (kind === "game" && !/^[a-z0-9]{1,32}$/.test(String(gameId))) return null;
  // 0, 1.5 and the string "5" all fail here. That drops only the number, and the target stays
  // valid.
  const isNumbered = Number.isSafeInteger(announcementId) && Number(announcementId) >= 1;
  return {
    kind,
    available,
    ...(kind === "direct" && { publicId: String(publicId) }),
    ...(kind === "game" && { gameId: String(gameId) }),
    ...(kind === "game" && isNumbered && { announcementId: Number(announcementId) }),
    ...(kind === "alliance" && isUuid(allianceId) && { allianceId }),
  };
}
