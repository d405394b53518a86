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

export interface DirectConversation {
  partner: PlayerCard;
  /** The newest message; `mine` if the player wrote it. */
  last: (Pick<ChatMessage, "kind" | "body" | "at"> & { mine: boolean }) | null;
  unread: number;
}

/** The newest messages of a conversation, or those before a given one. */
export interface DirectPage {
  partner?: PlayerCard | null;
  /** Only friends can write to each other. */
  canSend?: boolean;
  messages?: readonly ChatMessage[];
  /** There are older messages. */
  more?: boolean;
  /** Ids of players whose messages aren't shown. */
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
  /** The message as stored by the server, if it was returned. */
  | { kind: "delivered"; message: ChatMessage | null }
  /** Text key of the reason. */
  | { kind: "refused"; messageKey: string };

/**
 * Sends a message to a friend. If the answer is lost, the open conversation (`room`) shows whether
 * it has arrived.
 */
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
