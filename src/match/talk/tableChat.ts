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
  /** What was just said and nobody has put away yet. */
  notices: readonly ExpressionNotice[];
  status: "loading" | "ready" | "failed";
}

/** What is said at one online table. */
export interface TableChat {
  view: Pick<Store<TableChatView>, "get" | "subscribe">;
  /** A line that came by another channel than the table's. */
  take(line: ChatMessage): void;
  /** Reads everything again; answers the status of that. */
  reload(): Promise<number>;
  /** Answers whether it was accepted. */
  send(kind: string, body: string): Promise<boolean>;
  dismiss(noticeId: string): void;
  leave(): void;
}

export interface TableChatSetting {
  matchId: string;
  /** The player's own public id. */
  myId: string;
  echo: Pick<ChannelLease, "join">;
  /** The server did not take a line of this kind. */
  onRefused(kind: string, answer: ApiResult): void;
}

const readTranscript = strictReader(
  { messages: listOf(isAnything) },
  { messages: readLines, hidden: readHidden },
);

export const EMPTY_CHAT: TableChatView = { messages: [], notices: [], status: "loading" };

const MOST_MESSAGES = 200;

export function openTableChat(
  { matchId, myId, echo, onRefused }: TableChatSetting,
  request: typeof apiRequest = apiRequest,
): TableChat {
  const view = createStore(EMPTY_CHAT);
  const path = `/matches/${pathSegment(matchId)}/chat`;
  /** Who said each line that was taken. */
  const taken = new Map<string, string | null>();
  const deleted = new Set<string>();
  let hidden = new Set<string>();
  /** Until the history is known, new lines wait for it. */
  let early: ChatMessage[] | null = [];
  /** The newest line of the last read; what a later one finds beyond it is news. */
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
      messages: [...messages, line].sort(byTime).slice(-MOST_MESSAGES),
      ...(withNotice && { notices: appendNotice(notices, toTableChatLine(line)) }),
    });
  }

  function arrive(line: ChatMessage): void {
    if (left) return;
    if (!early) {
      take(line, true);
      return;
    }
    early = [...early, line].slice(-MOST_MESSAGES);
    // Only the server knows whose lines are hidden.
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
    const isNews = reads.ask();
    const { ok, status, data: answer } = await request(path);
    if (left || !isNews(ok)) return status;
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
    // Lines that came after a failed read are news, although the history has them too.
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
      // The channel tells of it too; whichever comes second is skipped.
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
