import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import type { PlayerCard } from "@/domain/people";
import { safeLocaleKey } from "@/i18n/texts";
import type { ChatMessage } from "../chat/chatMessages";
import { type ReceivingRoom, sendOnce } from "../chat/sendOnce";

/** One row of the inbox. */
export interface DirectConversation {
  partner: PlayerCard;
  /** The newest line; `mine`: the player wrote it. */
  last: (Pick<ChatMessage, "kind" | "body" | "at"> & { mine: boolean }) | null;
  unread: number;
}

/** What the server answers of one conversation: its newest lines, or those before one of them. */
export interface DirectPage {
  partner?: PlayerCard;
  /** Only friends may write to each other. */
  canSend?: boolean;
  messages?: readonly ChatMessage[];
  /** There are older lines than these. */
  more?: boolean;
  /** Players whose lines are not shown. */
  hidden?: readonly string[];
}

/** The calls about messages between two friends. */
export const dmApi = {
  conversations: () =>
    apiRequest<{ conversations?: DirectConversation[]; unreadConversations?: number }>("/dm"),
  conversation: (publicId: string, before?: number) =>
    apiRequest<DirectPage>(pathOf(publicId) + (before === undefined ? "" : `?before=${before}`)),
  send: (publicId: string, body: string, kind: ChatMessage["kind"] = "text") =>
    apiRequest<{ message?: ChatMessage }>(pathOf(publicId), { body: { body, kind } }),
};

const pathOf = (publicId: string) => `/dm/${pathSegment(publicId)}`;

export type DirectSendOutcome =
  /** The line as the server keeps it, where it answered that. */
  | { kind: "delivered"; message: ChatMessage | null }
  /** The text key of why not. */
  | { kind: "refused"; messageKey: string };

/** Sends a line to a friend; `room` is the open conversation, which tells what became of a lost answer. */
export async function sendDirectMessage(
  publicId: string,
  body: string,
  kind: ChatMessage["kind"],
  room: ReceivingRoom,
): Promise<DirectSendOutcome> {
  const post = async (): Promise<ApiResult<ChatMessage>> => {
    const answer = await dmApi.send(publicId, body, kind);
    return answer.ok ? { ...answer, data: answer.data?.message ?? null } : answer;
  };
  const { ok, status, data } = await sendOnce({ kind, body }, post, room);
  if (ok) return { kind: "delivered", message: data };
  const fallback = FAILURES[status] ?? "chat.sendFailed";
  return { kind: "refused", messageKey: safeLocaleKey(isRecord(data) && data.message, fallback) };
}

export const NOT_ALLOWED = "chat.errors.dm_not_allowed";

const FAILURES: Record<number, string> = { 403: NOT_ALLOWED, 429: "chat.throttled" };
