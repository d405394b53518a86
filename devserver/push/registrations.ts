/*
 * Sends a push message to an account's registered devices when it gets a notification.
 * Registrations are held per session and consist of a subscription and a generation. The listener
 * added at creation checks the player's settings, then sends to the sessions that have a
 * subscription. The results of sending flow back: an endpoint that has gone loses its subscription
 * here.
 */
import type { Notification } from "../../src/account/inbox/notification";
import { buildSettings } from "../../src/core/requests/buildSettings";
import type { NotificationSettings } from "../../src/domain/settingsTypes";
import type { NotificationKind } from "../../src/domain/vocabulary";
import type { PushMessage } from "../../src/push/pushMessage";
import { type Account, createAccounts, type Session, sessionsOf } from "../accounts";
import { createNotifications } from "../notifications/notifications";
import { languageOf } from "../regulars/phrases";
import type { Platform } from "../routeGroup";
import { settingsOf } from "../routes/settings";
import { encryptPush, type PushKeys } from "./encryption";
import { pushTexts } from "./pushTexts";
import { newSender, type Sender, signFor } from "./signature";

/** Which devices receive push messages. A registration ends with its session. */
export interface PushRegistrations {
  /**
   * Made anew with each server. Browsers must subscribe with its public key, as messages are
   * signed with the matching private key.
   */
  sender: Sender;
  of(session: Session): PushRegistration;
  set(session: Session, registration: PushRegistration): void;
}

export interface PushRegistration {
  /** Changes with each write, so that outdated writes are recognised. */
  generation: string | null;
  subscription: PushSubscriptionRecord | null;
}

export interface PushSubscriptionRecord {
  endpoint: string;
  keys: PushKeys;
}

/** The setting that turns each kind on or off. Notifications about the account itself have none. */
const SWITCHES: Partial<Record<NotificationKind, keyof NotificationSettings>> = {
  "friend.request": "friend",
  "friend.accepted": "friend",
  "party.invite": "party",
  "alliance.invite": "alliance",
  "alliance.application": "alliance",
  "chat.direct.unread": "chat",
  "platform.broadcast": "platform",
  "game.reminder": "reminders",
};

/**
 * Shared by the sessions that have never registered, so it must not be changed in place.
 */
const NONE: PushRegistration = { generation: null, subscription: null };
/**
 * How long the push service keeps a message for a device that is offline: one day, in seconds.
 */
const KEPT_S = 86_400;
/**
 * Statuses with which a push service says that a subscription no longer exists.
 */
const GONE = [404, 410];

export function createPushRegistrations(platform: Platform): PushRegistrations {
  const accounts = platform.part(createAccounts);
  const sender = newSender();
  // Held weakly, so a registration disappears together with its session and needs no cleanup.
  const registrations = new WeakMap<Session, PushRegistration>();
  const of = (session: Session) => registrations.get(session) ?? NONE;

  platform.part(createNotifications).onNotified.add((account, note) => {
    if (!wants(account, note.type)) return;
    for (const session of sessionsOf(accounts, account)) {
      const registration = of(session);
      // Not awaited, so a slow push service doesn't hold up the notification. The registration is
      // passed along as it is now, for the comparison after the response.
      if (registration.subscription) void send(session, registration, note);
    }
  });

  async function send(
    session: Session,
    registration: PushRegistration,
    note: Notification,
  ): Promise<void> {
    // The caller has checked that there is a subscription.
    const { endpoint, keys } = registration.subscription!;
    const message: PushMessage = {
      v: "2",
      destination: "inbox",
      generation: registration.generation!,
      notificationId: note.id,
      ...pushTexts(note, languageOf(session.account)),
    };
    try {
      const { status } = await fetch(endpoint, {
        method: "POST",
        headers: {
          Authorization: signFor(endpoint, sender, buildSettings.supportEmail),
          "Content-Encoding": "aes128gcm",
          "Content-Type": "application/octet-stream",
          TTL: String(KEPT_S),
          Urgency: "high",
        },
        body: new Uint8Array(encryptPush(JSON.stringify(message), keys)),
      });
      // The device may have registered again while the message was under way. Comparing the
      // objects keeps an old response from removing the new subscription.
      if (GONE.includes(status) && of(session) === registration) {
        registrations.set(session, { ...registration, subscription: null });
      }
    } catch {
      // The notification is still in the inbox.
    }
  }

  return {
    sender,
    of,
    set(session, registration) {
      // A browser keeps its endpoint when another player signs in, so the old registration must
      // end.
      for (const other of accounts.sessions.values()) {
        // If the new registration has no subscription, its endpoint is undefined and matches none,
        // so other sessions keep theirs.
        const held = of(other).subscription;
        if (held && held.endpoint === registration.subscription?.endpoint) {
          registrations.set(other, { ...of(other), subscription: null });
        }
      }
      // Must follow the loop, which can also visit this session and clear its earlier
      // subscription.
      registrations.set(session, registration);
    },
  };
}

/**
 * Push must be turned on, and so must the setting for the kind if it has one. A missing setting
 * counts as off: with only `push` true, a "friend.request" is not sent, but a kind without a
 * switch is.
 */
function wants(account: Account, type: NotificationKind): boolean {
  const { notifications = {} } = settingsOf(account);
  const own = SWITCHES[type];
  return notifications.push === true && (!own || notifications[own] === true);
}
