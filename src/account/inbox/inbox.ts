import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore, type Store } from "@/core/store";
import {
  type InboxPages,
  readInboxPage,
  UNLOADED_INBOX,
  withNewest,
  withOlder,
  withRead,
  withUnread,
} from "./inboxPages";
import { notificationsApi } from "./notificationsApi";

export interface InboxState extends InboxPages {
  failed: boolean;
  loadingMore: boolean;
}

/** The inbox of one session, loaded page by page. */
export interface Inbox {
  state: Store<InboxState>;
  refresh(): Promise<void>;
  loadMore(): void;
  /**
   * `markRead` and `markAllRead` return whether the server has saved the change, or null if another
   * player has signed in meanwhile.
   */
  markRead(id: string): Promise<boolean | null>;
  markAllRead(): Promise<boolean | null>;
}

export function openInbox(token: string | null): Inbox {
  const state = createStore<InboxState>({ ...UNLOADED_INBOX, failed: false, loadingMore: false });
  const order = createAnswerOrder();
  /** Notifications shown as read, although the request failed. */
  let unsavedReads: ReadonlySet<string> = new Set();
  const change = (next: Partial<InboxState>) => patchStore(state, next);
  const isCurrent = () => token !== null && token === sessionToken.get();

  async function refresh(): Promise<void> {
    if (!isCurrent()) return;
    const isUsable = order.begin();
    const { ok, data } = await notificationsApi.page();
    if (!isUsable(ok) || !isCurrent()) return;
    if (!ok) return change({ failed: true });
    change({
      ...withNewest(withUnread(state.get(), unsavedReads), readInboxPage(data)),
      failed: false,
    });
    unsavedReads = new Set();
  }

  async function loadMore(): Promise<void> {
    const { items, more, end, loadingMore } = state.get();
    if (!isCurrent() || !items || !more || end === null || loadingMore) return;
    change({ loadingMore: true });
    const { ok, data } = await notificationsApi.page(end);
    if (!isCurrent()) return;
    // If new notifications have replaced the list meanwhile, this page no longer continues it.
    if (!ok) change({ failed: true });
    else if (state.get().end === end) {
      change({ ...withOlder(state.get(), readInboxPage(data)), failed: false });
    }
    change({ loadingMore: false });
  }

  async function mark(save: () => Promise<ApiResult>, id?: string): Promise<boolean | null> {
    // Discards running requests, whose responses contain the notification as unread.
    const show = () => {
      order.outdateAll();
      change(withRead(state.get(), id));
    };
    const before = state.get().items?.filter(({ read }) => !read) ?? [];
    show();
    const { ok } = await save();
    if (!isCurrent()) return null;
    if (ok) show();
    else {
      const marked = before.filter((item) => id === undefined || item.id === id);
      unsavedReads = new Set([...unsavedReads, ...marked.map((item) => item.id)]);
    }
    void refresh();
    return ok;
  }

  return {
    state,
    refresh,
    loadMore: () => void loadMore(),
    markRead: (id) => mark(() => notificationsApi.read(id), id),
    markAllRead: () => mark(notificationsApi.readAll),
  };
}
