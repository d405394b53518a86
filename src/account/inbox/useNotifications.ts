/*
 * Ties a component to the inbox of the current session token: it refreshes on mount, on inbox
 * changes and on channel events, and returns the stored state together with the inbox's actions.
 */
import { useEffect, useMemo } from "react";
import { onInboxChanged } from "@/core/inboxChanged";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { useUserChannel } from "../useMe";
import { type Inbox, type InboxState, openInbox } from "./inbox";
import { NOTIFICATION_EVENTS } from "./notificationsApi";

export type NotificationsState = InboxState & Omit<Inbox, "state">;

const POLL_MS = 10_000;

/** The signed-in player's inbox. With `live`, it follows new notifications. */
export function useNotifications({ live = false } = {}): NotificationsState {
  const token = useSessionToken();
  // Must keep its identity between renders, because the effect below refreshes and subscribes
  // again whenever `inbox` changes.
  const inbox = useMemo(() => openInbox(token), [token]);
  const { state, ...actions } = inbox;

  useEffect(() => {
    inbox.refresh();
    return onInboxChanged(inbox.refresh);
  }, [inbox]);

  useUserChannel(
    live,
    (channel) => {
      for (const event of NOTIFICATION_EVENTS) channel.listen(event, inbox.refresh);
    },
    inbox.refresh,
    POLL_MS,
  );

  return { ...useStore(state), ...actions };
}
