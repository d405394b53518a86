import { isRecord } from "@/core/isRecord";

/* The format of push messages, shared by the server, the service worker and the page. */

/** Refers to one notification in the inbox, and to the registration that it was sent to. */
export interface PushPayload {
  v: "2";
  destination: "inbox";
  generation: string;
  notificationId: string;
}

export interface PushMessage extends PushPayload {
  title: string;
  body: string;
}

/** In UTF-16 units. Messages with longer texts aren't shown. */
export const MAX_TITLE = 80;
export const MAX_BODY = 240;

const UUID = /^[0-9a-f]{8}-([0-9a-f]{4}-){3}[0-9a-f]{12}$/i;

export function isUuid(value: unknown): value is string {
  return typeof value === "string" && UUID.test(value);
}

export function readPushPayload(value: unknown): PushPayload | null {
  if (!isRecord(value)) return null;
  const { v, destination, generation, notificationId } = value;
  const isValid =
    v === "2" && destination === "inbox" && isUuid(generation) && isUuid(notificationId);
  return isValid ? { v, destination, generation, notificationId } : null;
}
