import { isFlag, isNumber, isText } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, lenientReader, or, recordReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";
import { PLAYER_FIELDS, type PlayerCard, readPlayer } from "@/domain/people";
import { safeLocaleKey } from "@/i18n/texts";
import { type ChatMessage, readHidden, readLine, readLines } from "../chat/chatMessages";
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
  partner?: PlayerCard | null;
  /** Only friends may write to each other. */
  canSend?: boolean;
  messages?: readonly ChatMessage[];
  /** There are older lines than these. */
  more?: boolean;
  /** Players whose lines are not shown. */
  hidden?: readonly string[];
}

const readConversations = lenientReader({
  conversations: itemsOf(
    recordReader<DirectConversation>({
      partner: lenientReader(PLAYER_FIELDS),
      last: recordReader({
        kind: or(isText, "text"),
        body: or(isText, ""),
        at: or(isNumber, 0),
        mine: or(isFlag, false),
      }),
      unread: or(isNumber, 0),
    }),
  ),
  unreadConversations: or(isNumber, 0),
});

const readPage = lenientReader<DirectPage>({
  partner: readPlayer,
  canSend: or(isFlag, false),
  messages: readLines,
  more: or(isFlag, undefined),
  hidden: readHidden,
});

/** The calls about messages between two friends. */
export const dmApi = {
  conversations: () => readAnswer(apiRequest("/dm"), readConversations),
  conversation: (publicId: string, before?: number) =>
    readAnswer(
      apiRequest(pathOf(publicId) + (before === undefined ? "" : `?before=${before}`)),
      readPage,
    ),
  send: (publicId: string, body: string, kind: ChatMessage["kind"], key: string) =>
    readAnswer(apiRequest(pathOf(publicId), { body: { body, kind, key } }), (sent) =>
      readLine(fieldsOf(sent).message),
    ),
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
  const post = (key: string) => dmApi.send(publicId, body, kind, key);
  const { ok, status, data } = await sendOnce({ kind, body }, post, room);
  if (ok) return { kind: "delivered", message: data };
  const fallback = FAILURES[status] ?? "chat.sendFailed";
  return { kind: "refused", messageKey: safeLocaleKey(isRecord(data) && data.message, fallback) };
}

export const NOT_ALLOWED = "chat.errors.dm_not_allowed";

const FAILURES: Record<number, string> = { 403: NOT_ALLOWED, 429: "chat.throttled" };
