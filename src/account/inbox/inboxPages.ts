import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, itemsOf, lenientReader, or, recordReader, strictReader } from "@/core/reading";
import { CARD_FIELDS } from "@/domain/people";
import { HONORS, NOTIFICATION_KINDS } from "@/domain/vocabulary";
import type { Notification, NotificationPayload } from "./notification";

/** The loaded part of the inbox, newest first. */
export interface InboxPages {
  /** Null until loaded. */
  items: readonly Notification[] | null;
  unread: number;
  /** There are older notifications. */
  more: boolean;
  /** Sequence number of the oldest loaded one; older pages continue from it. */
  end: number | null;
}

export const UNLOADED_INBOX: InboxPages = { items: null, unread: 0, more: false, end: null };

const isKnown = oneOf(...NOTIFICATION_KINDS);

const readNotification = strictReader(
  { type: isKnown },
  {
    id: (id) => `${id}`,
    seq: or(isNumber, 0),
    read: or(isFlag, false),
    at: or(isNumber, null),
    payload: lenientReader<NotificationPayload>({
      user: recordReader({ publicId: or(isText, null), ...CARD_FIELDS }),
      alliance: recordReader({ id: or(isText, undefined), name: or(isText, "") }),
      gameId: or(isText, null),
      seasonKey: or(isText, undefined),
      honor: or(oneOf(...HONORS), null),
      camp: or(isNumber, undefined),
      title: recordReader({ fa: or(isText, ""), en: or(isText, "") }),
    }),
  },
);

/** Parses a page. Unknown kinds are left out. */
export function readInboxPage(data: unknown): InboxPages {
  const { notifications, unread, more } = fieldsOf(data);
  const all = itemsOf(or(isRecord, null))(notifications);
  return {
    items: itemsOf(readNotification)(all),
    unread: or(isNumber, 0)(unread),
    more: more === true,
    end: or(isNumber, null)(all.at(-1)?.seq),
  };
}

/**
 * Merges the newest page. Older pages are kept if they connect to it; otherwise there may be a gap,
 * and the list starts again.
 */
export function withNewest(held: InboxPages, newest: InboxPages): InboxPages {
  const { items: page, end } = newest;
  const latest = held.items?.[0];
  if (!page || !latest || end === null || latest.seq < end) return newest;
  // Repeated notifications move to the top.
  const known = new Set(page.map(({ id }) => id));
  const older = held.items!.filter(({ id, seq }) => seq < end && !known.has(id));
  if (older.length === 0) return newest;
  return {
    ...held,
    unread: newest.unread,
    items: [...page, ...(newest.unread === 0 ? older.map(asRead) : older)],
  };
}

/** Appends the page loaded from `held.end`. Duplicates are skipped. */
export function withOlder(held: InboxPages, older: InboxPages): InboxPages {
  const items = held.items ?? [];
  const known = new Set(items.map(({ id }) => id));
  const added = (older.items ?? []).filter(({ id }) => !known.has(id));
  return { ...older, items: [...items, ...added], end: older.end ?? held.end };
}

/** Without an id, marks all as read. */
export function withRead(held: InboxPages, id?: string): InboxPages {
  const isMeant = (item: Notification) => !item.read && (id === undefined || item.id === id);
  const items = held.items ?? [];
  const marked = items.filter(isMeant).length;
  if (held.items === null || marked === 0) return held;
  return {
    ...held,
    items: items.map((item) => (isMeant(item) ? asRead(item) : item)),
    unread: id === undefined ? 0 : Math.max(0, held.unread - marked),
  };
}

/** Marks notifications as unread again after a failed request. */
export function withUnread(held: InboxPages, ids: ReadonlySet<string>): InboxPages {
  if (ids.size === 0 || !held.items) return held;
  return { ...held, items: held.items.map((item) => (ids.has(item.id) ? unread(item) : item)) };
}

const unread = (item: Notification): Notification => ({ ...item, read: false });
const asRead = (item: Notification): Notification => ({ ...item, read: true });
