import { randomUUID } from "node:crypto";
import type { Notification, NotificationPayload } from "../../src/account/inbox/notification";
import type { NotificationKind } from "../../src/domain/vocabulary";
import { type Account, cardOf, createAccounts, playerBy } from "../accounts";
import { nowSeconds } from "../clock";
import type { Platform } from "../routeGroup";
import { publishToUser } from "../userChannel";

/** Sends all notifications to players, and stores them in the players' inboxes. */
export interface Notifications {
  /** Adds a notification to the player's inbox and sends it to their live channel. */
  notify(account: Account, type: NotificationKind, news?: News): void;
  of(account: Account): Notification[];
  markRead(account: Account, isMeant: (note: Notification) => boolean): void;
  /** Called with every notification. */
  onNotified: Set<(account: Account, note: Notification) => void>;
}

/** Content of a notification, and the ids that its link needs. */
export interface News extends NotificationPayload {
  partyId?: string;
  announcementId?: number;
}

interface Note extends Notification {
  payload: News;
}

export function createNotifications(platform: Platform): Notifications {
  const accounts = platform.part(createAccounts);
  const inboxes = new Map<Account, Note[]>();
  const onNotified: Notifications["onNotified"] = new Set();
  let seq = 0;

  const inboxOf = (account: Account) => inboxes.get(account) ?? [];

  /** Shows the sender's current name and looks. */
  function shown(note: Note): Note {
    const { user } = note.payload;
    const player = playerBy(accounts, user?.publicId);
    return player ? { ...note, payload: { ...note.payload, user: cardOf(player) } } : note;
  }

  return {
    onNotified,
    notify(account, type, payload = {}) {
      seq += 1;
      const inbox = inboxOf(account);
      // Replaces an unread notification of the same kind and sender, so that ten messages give one
      // entry with the latest time.
      const before = inbox.find((note) => !note.read && isSame(note, { type, payload }));
      const id = before?.id ?? randomUUID();
      const note = { id, seq, type, payload, read: false, at: nowSeconds() };
      if (!account.automatic) {
        inboxes.set(account, [note, ...inbox.filter((each) => each !== before)]);
      }
      publishToUser(platform, account, type, payload);
      for (const listener of onNotified) listener(account, note);
    },
    of: (account) => inboxOf(account).map(shown),
    markRead(account, isMeant) {
      inboxes.set(
        account,
        inboxOf(account).map((note) => (isMeant(note) ? { ...note, read: true } : note)),
      );
    },
  };
}

function isSame(note: Note, other: Pick<Note, "type" | "payload">): boolean {
  const { user } = other.payload;
  if (note.type !== other.type) return false;
  // Climbers pass each other often, so only the latest of these is kept.
  if (note.type === "ascent.passed") return true;
  return (
    !!user &&
    note.payload.user?.publicId === user.publicId &&
    note.payload.alliance?.id === other.payload.alliance?.id
  );
}
