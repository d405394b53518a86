/*
 * Reads, sends and deletes messages of an alliance's room over HTTP. Pages and sent messages pass
 * through readers before callers see them. Deleting also uses the history request, to check
 * whether the message is really gone.
 */
import { isAnything, isFlag, listOf } from "@/core/checks";
import { itemsOf, or, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { apiRequest } from "@/core/requests/request";
import { sendAndVerify } from "@/core/requests/writeRecovery";
import { readHidden } from "../../chat/chatMessages";
import { type AllianceLine, readAllianceLine } from "./allianceLines";

export interface AllianceChatPage {
  messages: AllianceLine[];
  /**
   * Undefined if the answer doesn't say. The room then keeps its `hasMore` after a newest page,
   * but takes it as false after an older page.
   */
  more?: boolean;
  /** Ids of players whose messages aren't shown. */
  hidden: readonly string[];
  canModerate: boolean;
}

/**
 * Only the list of messages is required here; `more` and `canModerate` have fallbacks.
 */
const readPage = strictReader(
  { messages: listOf(isAnything) },
  {
    messages: itemsOf(readAllianceLine),
    more: or(isFlag, undefined),
    hidden: readHidden,
    canModerate: or(isFlag, false),
  },
);

const pathOf = (allianceId: string) => `/alliances/${pathSegment(allianceId)}/chat`;

/**
 * `before` is the sequence number of a message: 8 asks for `?before=8`. The comparison with
 * undefined lets 0 through as a real value.
 */
const readHistory = (allianceId: string, before?: number) =>
  readAnswer(
    apiRequest(
      before === undefined ? pathOf(allianceId) : `${pathOf(allianceId)}?before=${before}`,
    ),
    readPage,
  );

export const allianceChatApi = {
  history: readHistory,
  send: (
    allianceId: string,
    said: { kind: "text" | "sticker"; body: string; key: string; replyTo?: string },
  ) => readAnswer(apiRequest(pathOf(allianceId), { body: said }), readAllianceLine),
  // The check reads the page before `seq + 1`, so that it would include the message itself. For
  // sequence number 7 it asks for `before=8` and looks for the id there. An empty page also counts
  // as deleted.
  remove: (allianceId: string, { id, seq }: Pick<AllianceLine, "id" | "seq">) =>
    sendAndVerify(
      `${pathOf(allianceId)}/${pathSegment(id)}`,
      { method: "DELETE" },
      () => readHistory(allianceId, seq + 1),
      ({ messages }) => messages.every((line) => line.id !== id),
    ),
};
