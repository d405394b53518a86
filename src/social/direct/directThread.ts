import { createAnswerOrder } from "@/core/requests/answerOrder";
import { createStore, patchStore, type Store } from "@/core/store";
import type { PlayerCard } from "@/domain/people";
import type { ChatMessage } from "../chat/chatMessages";
import { createTranscript, type Transcript } from "../chat/transcript";
import { type DirectPage, dmApi } from "./directMessages";

export interface DirectThreadView {
  /** Null until loaded. */
  partner: PlayerCard | null;
  canSend: boolean;
  loading: boolean;
  /** Nothing has been loaded yet. */
  failed: boolean;
  hasMore: boolean;
}

/** The messages between two friends while the conversation is open. */
export interface DirectThread {
  view: Pick<Store<DirectThreadView>, "get" | "subscribe">;
  lines: Transcript<ChatMessage>;
  /** Loads the newest messages. Returns the HTTP status. */
  refresh(): Promise<number>;
  loadOlder(): Promise<void>;
  /** Adds a message from the live channel. */
  adopt(line: ChatMessage): void;
  remove(lineId: string): void;
  close(): void;
}

export const NEW_THREAD: DirectThreadView = {
  partner: null,
  canSend: false,
  loading: true,
  failed: false,
  hasMore: true,
};

export function openDirectThread(
  publicId: string,
  readPage: typeof dmApi.conversation = dmApi.conversation,
): DirectThread {
  const view = createStore(NEW_THREAD);
  const lines = createTranscript<ChatMessage>(() => patchStore(view, { hasMore: true }));
  const order = createAnswerOrder();
  const removed = new Set<string>();
  /** Messages that the server no longer returns. A later answer can contain them again. */
  const withheld = new Set<string>();
  let hidden: readonly (string | null)[] = [];
  let closed = false;

  const isShown = ({ id, user }: ChatMessage) =>
    !removed.has(id) && !hidden.includes(user.publicId);

  async function read(before?: number, again = before !== undefined): Promise<number> {
    const isUsable = order.begin();
    const connects = lines.watchOldest();
    const held = lines.get();
    const answer = await readPage(publicId, before);
    const { status } = answer;
    // An older page says nothing about new messages, so it doesn't outdate other reads.
    const isWanted = before === undefined ? isUsable(answer.ok) : isUsable() && connects();
    if (!isWanted) return again ? read(lines.get()[0]?.seq, false) : status;
    if (!answer.ok || !answer.data) {
      // Loaded data is kept, even if it is an empty conversation.
      if (view.get().loading) patchStore(view, { loading: false, failed: true });
      return status;
    }

    const page = answer.data;
    const { partner, canSend = false, more, messages = [] } = page;
    hidden = page.hidden ?? [];
    patchStore(view, {
      ...(partner && { partner }),
      // The newest page doesn't know whether older pages were loaded.
      ...(before === undefined ? more === false && { hasMore: false } : { hasMore: more === true }),
      canSend,
      loading: false,
      failed: false,
    });
    const reached = dropMissing(page, held, before);
    const shown = messages.filter(isShown);
    // If the first message was withheld before, it doesn't prove a gap.
    const cameBack = shown.some(({ id }) => withheld.has(id));
    for (const { id } of shown) withheld.delete(id);
    if (before === undefined) lines.mergeNewest(shown, more !== false && !cameBack);
    else lines.prepend(shown);

    if (!canSend && before === undefined)
      await dropUnfriended(reached, held, () => isUsable(false));
    return status;
  }

  /**
   * A page is complete between its first and last message, so messages that are missing there have
   * been deleted. Returns how far back the page reaches.
   */
  function dropMissing(
    { messages = [], more }: DirectPage,
    held: readonly ChatMessage[],
    before = Number.POSITIVE_INFINITY,
  ): number {
    const from = more === false ? Number.NEGATIVE_INFINITY : (messages[0]?.seq ?? before);
    const answered = new Set(messages.map(({ id }) => id));
    for (const { id, seq } of held) {
      if (seq >= from && seq < before && !answered.has(id)) withheld.add(id);
    }
    lines.retain((line) => isShown(line) && !withheld.has(line.id));
    return from;
  }

  /** After a friendship has ended, older pages can lack messages that are still shown. */
  async function dropUnfriended(
    reached: number,
    held: readonly ChatMessage[],
    isCurrent: () => boolean,
  ): Promise<void> {
    const oldest = held.find(({ user }) => user.publicId === publicId)?.seq ?? reached;
    for (let bound = reached; oldest < bound && Number.isFinite(bound); ) {
      const { data, ok } = await readPage(publicId, bound);
      if (closed || !isCurrent() || !ok || !data) return;
      const next = dropMissing(data, held, bound);
      if (next >= bound) return;
      bound = next;
    }
  }

  void read();
  return {
    view,
    lines,
    refresh: () => read(),
    async loadOlder() {
      const first = lines.get()[0];
      if (first) await read(first.seq);
    },
    adopt(line) {
      if (isShown(line) && !withheld.has(line.id)) lines.merge([line]);
    },
    remove(lineId) {
      removed.add(lineId);
      lines.retain(isShown);
    },
    close() {
      closed = true;
    },
  };
}
