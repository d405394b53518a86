import { isAnything, listOf } from "@/core/checks";
import { fieldsOf, strictReader } from "@/core/reading";
import type { ChannelLease } from "@/core/realtime/lease";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import {
  type ChatMessage,
  readHidden,
  readLine,
  readLines,
  withFreshAppearance,
} from "@/social/chat/chatMessages";
import { sendOnce } from "@/social/chat/sendOnce";
import { appendNotice, type ExpressionNotice, toTableChatLine } from "./expressions";

export interface TableChatView {
  /** Oldest first. */
  messages: readonly ChatMessage[];
  /** New messages that haven't been dismissed yet. */
  notices: readonly ExpressionNotice[];
  status: "loading" | "ready" | "failed";
}

export interface TableChat {
  view: Pick<Store<TableChatView>, "get" | "subscribe">;
  /** Adds a message that arrived on another channel than the table's. */
  take(line: ChatMessage): void;
  /** Reads the whole chat again. Resolves with the HTTP status. */
  reload(): Promise<number>;
  /** Resolves with whether the server accepted the message. */
  send(kind: string, body: string): Promise<boolean>;
  dismiss(noticeId: string): void;
  leave(): void;
}

export interface TableChatSetting {
  matchId: string;
  /** The player's own public id. */
  myId: string;
  echo: Pick<ChannelLease, "join">;
  /** The server rejected a message of this kind. */
  onRefused(kind: string, answer: ApiResult): void;
}

const readTranscript = strictReader(
  { messages: listOf(isAnything) },
  { messages: readLines, hidden: readHidden },
);

export const EMPTY_CHAT: TableChatView = { messages: [], notices: [], status: "loading" };

const MAX_MESSAGES = 200;

export function openTableChat(
  { matchId, myId, echo, onRefused }: TableChatSetting,
  request: typeof apiRequest = apiRequest,
): TableChat {
  const view = createStore(EMPTY_CHAT);
  const path = `/matches/${pathSegment(matchId)}/chat`;
  /** The author of each message shown, by message id. */
  const taken = new Map<string, string | null>();
  const deleted = new Set<string>();
  let hidden = new Set<string>();
  /** New messages wait here until the history has loaded; null from then on. */
  let early: ChatMessage[] | null = [];
  /** `seq` of the newest message at the last read. Later reads show a notice for newer ones. */
  let readTo: number | null = null;
  const reads = createAnswerOrder();
  let left = false;

  const show = (change: Partial<TableChatView>) => patchStore(view, change);
  const isHidden = (publicId: string | null) => publicId !== null && hidden.has(publicId);

  function take(line: ChatMessage, withNotice: boolean): void {
    const { publicId } = line.user;
    if (taken.has(line.id) || deleted.has(line.id) || isHidden(publicId)) return;
    taken.set(line.id, publicId);
    const { messages, notices } = view.get();
    show({
      messages: [...messages, line].sort(byTime).slice(-MAX_MESSAGES),
      ...(withNotice && { notices: appendNotice(notices, toTableChatLine(line)) }),
    });
  }

  function arrive(line: ChatMessage): void {
    if (left) return;
    if (!early) {
      take(line, true);
      return;
    }
    early = [...early, line].slice(-MAX_MESSAGES);
    // The list of hidden authors comes with the history, so the message can't be shown before.
    if (view.get().status === "failed") void reload();
  }

  function hear(news: unknown): void {
    const line = readLine(news);
    if (line) arrive(line);
  }

  function remove(news: unknown): void {
    const id = `${fieldsOf(news).id}`;
    deleted.add(id);
    retain((line) => line.id !== id);
  }

  function retain(keeps: (line: ChatMessage | ExpressionNotice) => boolean): void {
    const { messages, notices } = view.get();
    show({ messages: messages.filter(keeps), notices: notices.filter(keeps) });
  }

  async function reload(): Promise<number> {
    const isUsable = reads.begin();
    const { ok, status, data: answer } = await request(path);
    if (left || !isUsable(ok)) return status;
    const data = ok ? readTranscript(answer) : null;
    if (!data) {
      show({ status: "failed" });
      return status;
    }
    const hadFailed = view.get().status === "failed";
    hidden = new Set(data.hidden);
    for (const [id, publicId] of taken) if (isHidden(publicId)) taken.delete(id);
    retain((line) => !isHidden("user" in line ? line.user.publicId : line.from.publicId));
    const again = new Map(data.messages.map((line) => [line.id, line]));
    show({
      status: "ready",
      messages: view.get().messages.map((line) => {
        const fresh = again.get(line.id);
        return fresh ? withFreshAppearance(line, fresh) : line;
      }),
    });
    // Messages that arrived after a failed read still get a notice, although the history contains
    // them.
    if (hadFailed && early?.[0]) readTo ??= early[0].seq - 1;
    const before = readTo ?? Infinity;
    for (const line of data.messages) take(line, line.seq > before);
    readTo = Math.max(readTo ?? 0, ...data.messages.map(({ seq }) => seq));
    const waiting = early ?? [];
    early = null;
    for (const line of waiting) take(line, true);
    return status;
  }

  const channel = echo.join(`match.${matchId}`);
  channel.listen(".chat.message", hear).listen(".chat.deleted", remove);
  void reload();

  return {
    view,
    take: arrive,
    reload,
    async send(kind, body) {
      const said = { kind, body };
      const answer = await sendOnce(
        said,
        (key) => readAnswer(request(path, { body: { ...said, key } }), readLine),
        {
          read: reload,
          lines: () => view.get().messages,
          isMine: ({ user }) => user.publicId === myId,
        },
      );
      if (left) return false;
      if (!answer.ok) {
        onRefused(kind, answer);
        return false;
      }
      // The channel delivers it as well; `take` skips the second copy.
      if (answer.data) arrive(answer.data);
      return true;
    },
    dismiss: (noticeId) =>
      show({ notices: view.get().notices.filter(({ id }) => id !== noticeId) }),
    leave() {
      left = true;
      channel.stopListening(".chat.message", hear).stopListening(".chat.deleted", remove);
    },
  };
}

const byTime = (a: ChatMessage, b: ChatMessage) => a.at - b.at || a.seq - b.seq;
