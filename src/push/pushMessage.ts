import { isRecord } from "@/core/isRecord";

/* What a push message is, for the server that writes it, the worker that shows it and the page. */

/** Belongs to one registration, and names one entry of the inbox. */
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

/** In UTF-16 units. Longer texts are not shown. */
export const LONGEST_TITLE = 80;
export const LONGEST_BODY = 240;

const UUID = /^[0-9a-f]{8}-([0-9a-f]{4}-){3}[0-9a-f]{12}$/i;

export function isUuid(value: unknown): value is string {
  return typeof value === "string" && UUID.test(value);
}

export function readPushPayload(value: unknown): PushPayload | null {
  if (!isRecord(value)) return null;
  const { v, destination, generation, notificationId } = value;
  const isSound =
    v === "2" && destination === "inbox" && isUuid(generation) && isUuid(notificationId);
  return isSound ? { v, destination, generation, notificationId } : null;
}
